namespace Kestrane.Tolvik;

/// <summary>
/// A season of the pass: a vine that grows with every step of a bet. Its first missions are the leaves with their prizes. The later ones
/// only add to the savings.
/// </summary>
public class SeasonPass : BarLiveopsEvent<SeasonPass>
{
    private Catalog catalog = null!;
    private List<Mission> missions = [];

    public bool IsUserPremium { get; private set; }
    public IReadOnlyList<Reward> FreeRewards { get; private set; } = [];
    public IReadOnlyList<Reward> PremiumRewards { get; private set; } = [];

    public PassBank Bank { get; private set; } = null!;

    /// <summary>The limit of the savings in all currencies, for the player's level at the start of the season.</summary>
    public long BankTotal { get; private set; }

    /// <summary>The number of leaves. Missions after them only add to the savings.</summary>
    public int NonBankMilestones => FreeRewards.Count;
    public bool IsInBankPhase => GaeBase.Mission >= NonBankMilestones;
    public bool AreAllMissionsCompleted => GaeBase.Mission >= missions.Count;

    public int ClaimableRewardsCounter => FreeRewards.Concat(PremiumRewards).Count(IsClaimable);
    public int ClaimedRewardsCounter => FreeRewards.Concat(PremiumRewards).Count(reward => reward.IsClaimed);

    public Reward? GetReward(int index, bool isPremium) => (isPremium ? PremiumRewards : FreeRewards).ElementAtOrDefault(index);

    public bool IsGrown(Reward reward) => reward.Index < GaeBase.Mission;

    public bool IsClaimable(Reward reward) => IsGrown(reward) && !reward.IsClaimed && (IsUserPremium || !reward.IsPremium);

    public void ConvertToPremium() => IsUserPremium = true;

    /// <summary>Returns the savings from a mission, by the currency that is paid out. They grow with the level like any prize.</summary>
    public Dictionary<string, long> SavedBy(Mission mission, int playerLevel)
    {
        Dictionary<string, long> prizes = catalog.NewCatalogItemFromBundle(mission.prize_bundle)
            .GetVcsPrizes(GaeBase.VCMultipliersId, playerLevel, 1);
        return Bank.PayOut(code => prizes.GetValueOrDefault(code));
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        await Take(catalog, Json.Read<BarEventStructure<SeasonPassConfigServerData>>(res), config);
        return config.serverTime;
    }

    private protected async Task Take(Catalog known, BarEventStructure<SeasonPassConfigServerData>? full, LiveopsConfig state)
    {
        catalog = known;
        base.Take(full, state);
        await TakeBar(full!.GaeBase, state);
        missions = full.GaeBase!.missions ?? [];
        Bank = new PassBank(full.config!.bank_currencies);
        BankTotal = missions.Sum(mission => SavedBy(mission, state.playerLevel).Values.Sum());

        SeasonPassProgress progress = state.seasonPassUserProgress ?? new SeasonPassProgress();
        IsUserPremium = progress.is_premium;
        FreeRewards = ProcessRewards(false, full.config.claimable_rewards, progress.user_rewards.free_rewards);
        PremiumRewards = ProcessRewards(true, full.config.claimable_rewards, progress.user_rewards.premium_rewards);
    }

    /// <param name="claimed">The claimed state by reward id. A reward that isn't listed can't be claimed.</param>
    private List<Reward> ProcessRewards(bool isPremium, List<MilestoneRewards> rows, Dictionary<string, bool> claimed) =>
    [
        .. rows.Select((row, index) =>
        {
            string id = missions[index].prize_bundle.bundle_id ?? "";
            return new Reward(
                id, index, isPremium, isPremium ? row.premium_reward_bundle : row.free_reward_bundle,
                isPremium ? row.premium_reward_backup_bundle : row.free_reward_backup_bundle)
            {
                IsClaimed = claimed.GetValueOrDefault(id, defaultValue: true),
            };
        }),
    ];
}
