namespace Kestrane.Server;

/// <summary>
/// Keeps a shared server's disk from filling up with unused accounts: new players are admitted at a limited rate, and those who never
/// finished the tutorial are deleted after a while. All others stay for good.
/// </summary>
internal sealed class Newcomers(ServerOptions options, Friendships friendships, TimeProvider clock)
{
    private const int MOST_AT_ONCE = 100;
    private const int LOOKED_AT = 10;

    private static readonly TimeSpan pace = TimeSpan.FromSeconds(10), kept = TimeSpan.FromDays(30);

    private readonly Allowance allowance = new(MOST_AT_ONCE, pace, clock);
    private string lastLookedAt = "";

    /// <summary>
    /// Admits a new player, or refuses when there are too many. Each call also checks a few old players, so that all are checked in time.
    /// </summary>
    public void Admit(Store store)
    {
        if (!options.IsShared)
            return;
        if (!allowance.TryTake())
            throw Refusal.Busy();

        List<string> next = store.Rows("SELECT id FROM players WHERE id > ?1 ORDER BY id LIMIT ?2", row => row.GetString(0), lastLookedAt, LOOKED_AT);
        lastLookedAt = next.Count < LOOKED_AT ? "" : next[^1];
        foreach (string id in next)
        {
            if (new Players(store).Find(id) is { } player && HasGivenUp(player))
                Deletion.Remove(store, id);
        }
    }

    /// <summary>Whether the player can be deleted. Players with friends are kept, so that they don't vanish from their friends' lists.</summary>
    private bool HasGivenUp(PlayerSession player) =>
        player.ReadOnlyData[Tutorial.IS_AHEAD] == "true" && player.Level == 1
        && player.LastSeen + kept < clock.GetUtcNow() && !friendships.FriendsOf(player).Any();
}
