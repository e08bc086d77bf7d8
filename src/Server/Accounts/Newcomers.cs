namespace Kestrane.Server;

/// <summary>
/// Keeps a shared server's disk from filling up with unused accounts: new players are admitted at a limited rate, and those who never
/// finished the tutorial are deleted after a while. All others stay for good. Friends of players don't wait behind strangers.
/// </summary>
internal sealed class Newcomers(ServerOptions options, Friendships friendships, TimeProvider clock)
{
    private const int MOST_AT_ONCE = 100, MOST_OF_ALL = 1000, MOST_INVITED = 10;
    private const int LOOKED_AT = 10;
    private const int DAYS_KEPT = 30, SECONDS_OF_DAY = 24 * 60 * 60;

    /// <summary>The document of an invited player with the id of whoever has brought them, and those whom they bring themselves.</summary>
    private const string BROUGHT_BY = "brought_by";

    private static readonly TimeSpan pace = TimeSpan.FromSeconds(10), paceOfAll = TimeSpan.FromSeconds(1), paceOfInvited = TimeSpan.FromHours(1);

    private readonly Allowances byCaller = new(MOST_AT_ONCE, pace, clock), byInviter = new(MOST_INVITED, paceOfInvited, clock);
    private readonly Allowance all = new(MOST_OF_ALL, paceOfAll, clock), allInvited = new(MOST_OF_ALL, paceOfAll, clock);
    private string lastLookedAt = "";

    /// <summary>
    /// Admits a new player, or refuses when there are too many. Each call also checks a few old players, so that all are checked in time.
    /// </summary>
    /// <param name="create">Creates the player.</param>
    public PlayerSession Admit(Store store, Arrival? arrival, Func<PlayerSession> create)
    {
        if (!options.IsShared)
            return create();

        string? inviter = FindInviter(store, arrival);
        if (inviter == null && !(byCaller.Of(arrival?.Caller ?? "").TryTake() && all.TryTake()))
            throw Refusal.Crowded();

        ForgetOld(store);
        PlayerSession player = create();
        player.Write(BROUGHT_BY, inviter);
        return player;
    }

    private void ForgetOld(Store store)
    {
        List<string> next = store.Rows("SELECT id FROM players WHERE id > ?1 ORDER BY id LIMIT ?2", row => row.GetString(0), lastLookedAt, LOOKED_AT);
        lastLookedAt = next.Count < LOOKED_AT ? "" : next[^1];
        long limit = FindLimit(store);
        foreach (string id in next)
        {
            if (new Players(store).Find(id) is { } player && HasGivenUp(player, limit))
                Deletion.Remove(store, id);
        }
    }

    /// <summary>
    /// Returns the player who has shared their link with the arrival, and has still room for friends. Friends of friends take the same room:
    /// otherwise a script could have each new player invite ten more.
    /// </summary>
    private string? FindInviter(Store store, Arrival? arrival)
    {
        if (arrival?.Inviter == null || new Players(store).Find(arrival.Inviter) is not { } sender || !Invites.HasSent(sender, arrival.Proof ?? ""))
            return null;

        string inviter = sender.Read<string>(BROUGHT_BY) ?? sender.Id;
        return byInviter.Of(inviter).TryTake() && allInvited.TryTake() ? inviter : null;
    }

    /// <summary>
    /// Returns the time before which players were last seen who can be deleted. The machine's clock may suddenly be a month ahead, so only days
    /// count on which somebody was here.
    /// </summary>
    private long FindLimit(Store store)
    {
        long limit = clock.GetUtcNow().ToUnixTimeSeconds();
        for (int day = 0; day < DAYS_KEPT; day++)
            limit = store.Value<long>("SELECT coalesce(max(last_seen), 0) FROM players WHERE last_seen <= ?1", limit - SECONDS_OF_DAY);
        return limit;
    }

    /// <summary>Whether the player can be deleted. Players with friends are kept, so that they don't vanish from their friends' lists.</summary>
    private bool HasGivenUp(PlayerSession player, long limit) =>
        player.ReadOnlyData[Tutorial.IS_AHEAD] == "true" && player.Level == 1
        && player.LastSeen.ToUnixTimeSeconds() < limit && !friendships.FriendsOf(player).Any();
}

/// <summary>Someone who may get a new player.</summary>
/// <param name="Caller">See <see cref="Callers"/>.</param>
/// <param name="Inviter">The player whose link they have followed, if any.</param>
/// <param name="Proof">The secret from that link.</param>
internal sealed record Arrival(string Caller, string? Inviter = null, string? Proof = null);
