namespace Kestrane.Tolvik;

/// <summary>A season that is over, and still holds something for the player.</summary>
public sealed class CompletedSeasonPass : SeasonPass
{
    private Dictionary<string, long> saved = [];

    /// <summary>For those who have gone gold: what they get for all that was saved up.</summary>
    public Dictionary<string, long> Saved => Bank.PayOut(code => saved.GetValueOrDefault(code));

    /// <summary>Nothing when no season wants to be collected.</summary>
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

    /// <summary>Grown, but not claimed.</summary>
    public IEnumerable<Reward> GetClaimableRewards(bool isPremium) =>
        (isPremium ? PremiumRewards : FreeRewards).Where(reward => IsGrown(reward) && !reward.IsClaimed);

    public bool IsNotClaimable() => Saved.Values.Sum() == 0 && !GetClaimableRewards(false).Concat(GetClaimableRewards(true)).Any();
}
