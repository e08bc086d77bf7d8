namespace Kestrane.Server;

/// <summary>Tells players what others have done. What was sent stays on the server until the game deletes it.</summary>
public sealed class Notifications
{
    private const int LOGGED_IN_ELSEWHERE = -7;

    private readonly Connections connections;
    private readonly TimeProvider clock;

    internal Notifications(Connections connections, TimeProvider clock)
    {
        this.connections = connections;
        this.clock = clock;
    }

    /// <summary>The content becomes a JSON object. A connected game hears of it at once, others when they ask.</summary>
    public void Send<T>(PlayerSession receiver, int code, T content, string subject = "", PlayerSession? sender = null)
    {
        const string INSERT = $"""
            INSERT INTO notifications (player, subject, content, code, sender, created) VALUES (?1, ?2, ?3, ?4, ?5, ?6)
            RETURNING {Notification.COLUMNS}
            """;
        Notification note = receiver.Store.Rows(INSERT, Notification.FromRow,
            receiver.Id, subject, Json.Write(content), code, sender?.Id, clock.GetUtcNow().ToUnixTimeSeconds()).Single();
        receiver.AfterCommit(() => Push(connections.Of(receiver.Id), note));
    }

    internal List<Notification> List(PlayerSession player, long after, int limit) => player.Store.Rows(
        $"SELECT {Notification.COLUMNS} FROM notifications WHERE player = ?1 AND number > ?2 ORDER BY number LIMIT ?3",
        Notification.FromRow, player.Id, after, limit);

    internal void Delete(PlayerSession player, string id) =>
        player.Store.Execute("DELETE FROM notifications WHERE player = ?1 AND number = ?2", player.Id, id);

    /// <summary>The other devices stop playing when they hear it.</summary>
    internal void SendLoggedInElsewhere(IEnumerable<Connection> others) => Push(others, new Notification(
        Guid.NewGuid().ToString(), "", "{}", LOGGED_IN_ELSEWHERE, null, ServerTime.Text(clock.GetUtcNow()), IsPersistent: false));

    private static void Push(IEnumerable<Connection> receivers, Notification note)
    {
        foreach (Connection connection in receivers)
            connection.Send(new { notifications = new { notifications = new[] { note } } });
    }
}
