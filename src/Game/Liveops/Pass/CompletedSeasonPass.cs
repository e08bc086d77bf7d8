namespace Kestrane.Tolvik;

/// <summary>A completed season with prizes that the player hasn't collected yet.</summary>
public sealed class CompletedSeasonPass : SeasonPass
{
    private Dictionary<string, long> saved = [];

    /// <summary>The savings that the player gets for going gold.</summary>
    public Dictionary<string, long> Saved => Bank.PayOut(code => saved.GetValueOrDefault(code));

    /// <summary>Fetches the completed season; null when there is none to collect.</summary>
    public static async Task<CompletedSeasonPass?> Fetch(Client client, Catalog catalog, int playerLevel)
    {
        if (await client.GetCompletedSeasonPass() is not { config.id.Length: > 0 } reply)
            return null;

        var ended = new CompletedSeasonPass { saved = reply.saved };
        await ended.Take(
            catalog,
            new BarEventStructure<SeasonPassConfigServerData>
            {
                config = reply.config,
                art = reply.art,
                GaeBase = reply.GaeBase,
                schedule = new EventSchedule { start_time = reply.start_time, client_end_time = reply.client_end_time },
            },
            new LiveopsConfig { playerLevel = playerLevel, userGaeScore = reply.score, seasonPassUserProgress = reply.user_progress });
        return ended;
    }

    /// <summary>Returns the rewards of grown leaves that aren't claimed yet.</summary>
    public IEnumerable<Reward> GetClaimableRewards(bool isPremium) =>
        (isPremium ? PremiumRewards : FreeRewards).Where(reward => IsGrown(reward) && !reward.IsClaimed);

    public bool IsNotClaimable() => Saved.Values.Sum() == 0 && !GetClaimableRewards(false).Concat(GetClaimableRewards(true)).Any();
}
