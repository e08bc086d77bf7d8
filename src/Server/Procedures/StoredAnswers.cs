namespace Kestrane.Server;

/// <summary>Stores answers, so that a call that is repeated with the same key runs only once.</summary>
internal sealed class StoredAnswers(TimeProvider clock) : ILoginStep
{
    /// <summary>How long answers are stored. A player who presses "retry" within this time gets the first answer.</summary>
    public const long SECONDS_KEPT = 24 * 3600;

    /// <summary>
    /// The time between two clearings of a player's answers. Each reads all of them, so a player with very many could otherwise hold up all
    /// others by logging in again and again.
    /// </summary>
    private static readonly TimeSpan betweenClearings = TimeSpan.FromHours(1);

    /// <summary>The limit for each player. Even a game that runs all day stores less.</summary>
    private const long MAX_BYTES = 16 * 1024 * 1024;

    /// <summary>
    /// When all players together have more than <see cref="MostOfAll"/>, those with more than the first value lose their oldest answers, which a
    /// game hardly asks for again; at double that, those with more than the second.
    /// </summary>
    private const long LARGE_SHARE = 1024 * 1024, SMALL_SHARE = 64 * 1024;

    /// <summary>
    /// A game that has missed an answer asks for it within this time, so the latest ones stay in any case. The limit is more than a game stores until
    /// then.
    /// </summary>
    private static readonly TimeSpan latest = TimeSpan.FromMinutes(10);
    private const long MOST_OF_LATEST = 4 * 1024 * 1024;

    private const string CLEARED = "replies_cleared";

    /// <summary>The player's document with the time of the newest answer that was deleted, in Unix seconds.</summary>
    private const string FORGOTTEN = "replies_forgotten";
    private const int MAX_KEY_LENGTH = 256;

    /// <summary>Stands in the place of an answer that the game doesn't want any more.</summary>
    private static readonly Answer withdrawn = new(409, "The game has withdrawn this call", 10);

    /// <summary>The player's id, numbers and the database's own data.</summary>
    private const int BYTES_OF_ROW = 64;
    private static readonly string size = $"sum({BYTES_OF_ROW} + length(call) + length(key) + octet_length(body))";

    /// <summary>The stored bytes of each player who has called since the start. Needs no lock: the database runs one call after another.</summary>
    private readonly Dictionary<string, long> bytes = [];
    private long? bytesOfAll;

    internal long MostOfAll { get; set; } = 128 * 1024 * 1024;

    /// <summary>
    /// Runs a call once for each key. Its answer is stored in the same transaction as its changes. A successful call that changed nothing
    /// isn't stored; when it is repeated, it runs again and returns the present state.
    /// </summary>
    public Answer Once(PlayerSession player, string call, string? key, Func<Answer> run)
    {
        if (string.IsNullOrEmpty(key))
            return run();
        CheckKey(key);
        Store store = player.Store;
        if (Read(player, call, key) is { } stored)
            return stored;

        CheckRoom(player);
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

        Keep(player, call, key, answer);
        return answer;
    }

    /// <summary>The answer to a call that the game sent so long ago; null if it hasn't been carried out, or has changed nothing.</summary>
    /// <exception cref="Refusal">The answer may have been deleted. Whoever heard that nothing was done might do it again.</exception>
    public Answer? Find(PlayerSession player, string call, string key, long secondsAgo)
    {
        if (Read(player, call, key) is { } known)
            return known == withdrawn ? null : known;

        return clock.GetUtcNow().ToUnixTimeSeconds() - secondsAgo > player.Read<long>(FORGOTTEN)
            ? null
            : throw Refusal.NotFound("The answers of that time were deleted");
    }

    /// <summary>Makes sure that a call which hasn't been carried out never will be, even if it is still on its way here.</summary>
    public void Withdraw(PlayerSession player, string call, string key)
    {
        CheckKey(call);
        CheckKey(key);
        if (Read(player, call, key) != null)
            return;

        CheckRoom(player);
        Keep(player, call, key, withdrawn);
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

    private static void CheckKey(string key)
    {
        if (key.Length > MAX_KEY_LENGTH)
            throw Refusal.Invalid("The idempotency key is too long");
    }

    /// <summary>The game may still request each of the stored answers again, so none can be deleted to make room.</summary>
    private void CheckRoom(PlayerSession player)
    {
        if (BytesOf(player) <= MAX_BYTES)
            return;

        Clear(player);
        if (BytesOf(player) > MAX_BYTES)
            throw new Refusal(429, 8, "There have been too many calls in the last day");
    }

    private static Answer? Read(PlayerSession player, string call, string key) => player.Store
        .Rows(
            "SELECT status, body, code FROM replies WHERE player = ?1 AND call = ?2 AND key = ?3",
            row => new Answer(row.GetInt32(0), row.GetString(1), row.GetInt64(2)), player.Id, call, key)
        .SingleOrDefault();

    private void Keep(PlayerSession player, string call, string key, Answer answer)
    {
        long more = BYTES_OF_ROW + call.Length + key.Length + answer.Text.Length, stored = BytesOf(player);
        player.Store.Execute(
            "INSERT OR REPLACE INTO replies VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
            player.Id, call, key, clock.GetUtcNow().ToUnixTimeSeconds(), answer.Status, answer.Code, answer.Text);
        bytes[player.Id] = stored + more;
        bytesOfAll += more;
        MakeRoom(player);
    }

    private void Clear(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        if ((now - player.Read<DateTimeOffset>(CLEARED)).Duration() < betweenClearings)
            return;

        player.Write(CLEARED, now);
        Delete(player, now.ToUnixTimeSeconds() - SECONDS_KEPT);
        bytes.Remove(player.Id);
    }

    private void MakeRoom(PlayerSession player)
    {
        bytesOfAll ??= player.Store.Value<long>($"SELECT {size} FROM replies");
        long share = bytesOfAll > 2 * MostOfAll ? SMALL_SHARE : LARGE_SHARE, left = share / 2;
        if (bytesOfAll <= MostOfAll || BytesOf(player) <= share)
            return;

        long late = (clock.GetUtcNow() - latest).ToUnixTimeSeconds();
        long first = player.Store
            .Rows($"SELECT at, {size} FROM replies WHERE player = ?1 GROUP BY at ORDER BY at DESC",
                row => (At: row.GetInt64(0), Size: row.GetInt64(1)), player.Id)
            .TakeWhile(second => (left -= second.Size) >= (second.At >= late ? -MOST_OF_LATEST : 0))
            .Select(second => second.At).LastOrDefault(long.MaxValue);
        Delete(player, first);
    }

    private void Delete(PlayerSession player, long before)
    {
        long stored = BytesOf(player);
        long newest = player.Store.Value<long>("SELECT max(at) FROM replies WHERE player = ?1 AND at < ?2", player.Id, before);
        newest = Math.Max(newest, player.Read<long>(FORGOTTEN));

        // While the clock was wrong, there may have been answers of a later time than now.
        if (newest > 0)
            player.Write(FORGOTTEN, Math.Min(newest, clock.GetUtcNow().ToUnixTimeSeconds()));
        player.Store.Execute("DELETE FROM replies WHERE player = ?1 AND at < ?2", player.Id, before);
        bytes.Remove(player.Id);
        bytesOfAll += BytesOf(player) - stored;
    }

    private long BytesOf(PlayerSession player)
    {
        if (!bytes.TryGetValue(player.Id, out long stored))
            bytes.Add(player.Id, stored = player.Store.Value<long>($"SELECT {size} FROM replies WHERE player = ?1", player.Id));
        return stored;
    }
}
