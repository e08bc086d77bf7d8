namespace Kestrane.Server;

/// <summary>Stores answers, so that a call that is repeated with the same key runs only once.</summary>
internal sealed class StoredAnswers(TimeProvider clock) : ILoginStep
{
    /// <summary>How long answers are stored. A player who presses "retry" within this time gets the first answer.</summary>
    private static readonly TimeSpan kept = TimeSpan.FromDays(1);

    /// <summary>
    /// The time between two clearings of a player's answers. Each reads all of them, so a player with very many could otherwise hold up all
    /// others by logging in again and again.
    /// </summary>
    private static readonly TimeSpan betweenClearings = TimeSpan.FromHours(1);

    /// <summary>The limit for each player. Even a game that runs all day stores less.</summary>
    private const long MAX_BYTES = 16 * 1024 * 1024;

    private const string CLEARED = "replies_cleared";
    private const int MAX_KEY_LENGTH = 256;

    /// <summary>The stored bytes of each player who has called since the start. Needs no lock: the database runs one call after another.</summary>
    private readonly Dictionary<string, long> bytes = [];

    /// <summary>
    /// Runs a call once for each key. Its answer is stored in the same transaction as its changes. A successful call that changed nothing
    /// isn't stored; when it is repeated, it runs again and returns the present state.
    /// </summary>
    public Answer Once(PlayerSession player, string call, string? key, Func<Answer> run)
    {
        if (string.IsNullOrEmpty(key))
            return run();
        if (key.Length > MAX_KEY_LENGTH)
            throw Refusal.Invalid("The idempotency key is too long");

        Store store = player.Store;
        const string STORED = "SELECT status, body, code FROM replies WHERE player = ?1 AND call = ?2 AND key = ?3";
        Answer? stored = store
            .Rows(STORED, row => new Answer(row.GetInt32(0), row.GetString(1), row.GetInt64(2)), player.Id, call, key)
            .SingleOrDefault();
        if (stored != null)
            return stored;

        // The game may still request each of these answers again, so none can be deleted to make room.
        if (BytesOf(player) > MAX_BYTES)
        {
            Clear(player);
            if (BytesOf(player) > MAX_BYTES)
                throw new Refusal(429, 8, "There have been too many calls in the last day");
        }

        long rowsBefore = store.RowsWritten;
        Answer answer;
        try
        {
            answer = store.Undoable(run);
            if (store.RowsWritten == rowsBefore)
                return answer;
        }
        catch (Refusal refusal) when (refusal.HttpStatus < 500)
        {
            answer = new Answer(refusal.HttpStatus, refusal.Message, refusal.Code);
        }

        store.Execute(
            "INSERT INTO replies VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            player.Id, call, key, clock.GetUtcNow().ToUnixTimeSeconds(), answer.Status, answer.Code, answer.Text);
        bytes[player.Id] += call.Length + key.Length + answer.Text.Length;
        return answer;
    }

    /// <summary>
    /// Deletes old answers at the login, so that no other call has to: those of this player, and those of the next player who has any,
    /// because that player may never come back.
    /// </summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        const string NEXT =
            """
            SELECT coalesce(
                (SELECT player FROM replies WHERE player > ?1 ORDER BY player LIMIT 1), (SELECT player FROM replies ORDER BY player LIMIT 1))
            """;
        Clear(player);
        if (player.Store.Value<string>(NEXT, player.Id) is { } id && player.Players.Find(id) is { } next)
            Clear(next);
    }

    private void Clear(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        if ((now - player.Read<DateTimeOffset>(CLEARED)).Duration() < betweenClearings)
            return;

        player.Write(CLEARED, now);
        player.Store.Execute("DELETE FROM replies WHERE player = ?1 AND at < ?2", player.Id, (now - kept).ToUnixTimeSeconds());
        bytes.Remove(player.Id);
    }

    private long BytesOf(PlayerSession player)
    {
        const string STORED = "SELECT sum(length(call) + length(key) + octet_length(body)) FROM replies WHERE player = ?1";
        if (!bytes.TryGetValue(player.Id, out long stored))
            bytes.Add(player.Id, stored = player.Store.Value<long>(STORED, player.Id));
        return stored;
    }
}
