using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Sends notifications to players. They are stored on the server until the game deletes them.</summary>
internal sealed class Notifications
{
    private const int LOGGED_IN_ELSEWHERE = -7;

    /// <summary>The limit for notifications from all other players. The server's own are never removed for them.</summary>
    private const int MAX_FROM_PLAYERS = 200;

    /// <summary>The limit for notifications from one other player.</summary>
    private const int MAX_FROM_ONE = 10;

    /// <summary>How many notifications a sender can push to connected games in a minute. Others are stored until the receiver's game asks.</summary>
    private const int MAX_PUSHED = 30;

    private readonly Connections connections;
    private readonly TimeProvider clock;

    /// <summary>How many notifications each sender has pushed in the present minute.</summary>
    private readonly Dictionary<string, int> pushed = [];
    private long minute;

    public Notifications(Connections connections, TimeProvider clock)
    {
        this.connections = connections;
        this.clock = clock;
    }

    /// <summary>
    /// Stores a notification with the content as a JSON object, and pushes it to a connected game. A repeated notification of the same sender
    /// is stored once, and the oldest are removed when there are too many.
    /// </summary>
    public void Send<T>(PlayerSession receiver, NotificationId code, T content, string subject = "", PlayerSession? sender = null)
    {
        const string INSERT = $"""
            INSERT INTO notifications (player, subject, content, code, sender, created) VALUES (?1, ?2, ?3, ?4, ?5, ?6)
            RETURNING {Notification.COLUMNS}
            """;
        string text = Json.Write(content);
        if (sender != null)
            MakeRoom(receiver, sender.Id, (int)code, text);

        Notification note = receiver.Store.Rows(INSERT, Notification.FromRow,
            receiver.Id, subject, text, (int)code, sender?.Id, clock.GetUtcNow().ToUnixTimeSeconds()).Single();
        if (sender == null || MayPush(sender.Id))
            receiver.AfterCommit(() => Push(connections.Of(receiver.Id), note));
    }

    internal List<Notification> List(PlayerSession player, long after, int limit) => player.Store.Rows(
        $"SELECT {Notification.COLUMNS} FROM notifications WHERE player = ?1 AND number > ?2 ORDER BY number LIMIT ?3",
        Notification.FromRow, player.Id, after, limit);

    internal void Delete(PlayerSession player, string id) =>
        player.Store.Execute("DELETE FROM notifications WHERE player = ?1 AND number = ?2", player.Id, id);

    /// <summary>Deletes a sender's notification that is no longer valid.</summary>
    internal static void Withdraw(PlayerSession receiver, string? sender, NotificationId code) =>
        receiver.Store.Execute("DELETE FROM notifications WHERE player = ?1 AND sender IS ?2 AND code = ?3", receiver.Id, sender, (int)code);

    /// <summary>Tells the player's other devices that they have logged in elsewhere. Their games stop then.</summary>
    internal void SendLoggedInElsewhere(IEnumerable<Connection> others) => Push(others, new Notification(
        Guid.NewGuid().ToString(), "", "{}", LOGGED_IN_ELSEWHERE, null, ServerTime.Text(clock.GetUtcNow()), IsPersistent: false));

    private bool MayPush(string sender)
    {
        long now = clock.GetUtcNow().ToUnixTimeSeconds() / 60;
        if (now != minute)
            pushed.Clear();
        minute = now;
        return (pushed[sender] = pushed.GetValueOrDefault(sender) + 1) <= MAX_PUSHED;
    }

    private static void MakeRoom(PlayerSession receiver, string sender, int code, string content)
    {
        const string OLDER = "SELECT number FROM notifications WHERE player = ?1 AND sender";
        const string NEWEST_FIRST = "ORDER BY number DESC LIMIT -1";
        Store store = receiver.Store;
        store.Execute(
            "DELETE FROM notifications WHERE player = ?1 AND sender = ?2 AND code = ?3 AND content = ?4", receiver.Id, sender, code, content);
        store.Execute(
            $"DELETE FROM notifications WHERE number IN ({OLDER} = ?2 {NEWEST_FIRST} OFFSET ?3)", receiver.Id, sender, MAX_FROM_ONE - 1);
        store.Execute(
            $"DELETE FROM notifications WHERE number IN ({OLDER} IS NOT NULL {NEWEST_FIRST} OFFSET ?2)", receiver.Id, MAX_FROM_PLAYERS - 1);
    }

    private static void Push(IEnumerable<Connection> receivers, Notification note)
    {
        foreach (Connection connection in receivers)
            connection.Send(new { notifications = new { notifications = new[] { note } } });
    }
}
