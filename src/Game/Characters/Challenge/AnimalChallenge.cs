using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>One run of the event in which the player can win an animal: the steps, and how far the player has come.</summary>
public sealed class AnimalChallenge : LiveopsEvent<AnimalChallenge>
{
    private Client client = null!;
    private ChallengePosition position;

    public ChallengeEventData ChallengeEventData { get; private set; } = null!;
    public ChallengeUserData ChallengeUserData => new(position.Step, position.Substep, position.Score, LiveopAnimalId);

    /// <summary>The animal that the player can win.</summary>
    public string LiveopAnimalId { get; private set; } = "";

    /// <summary>
    /// The end of the event. <see cref="LiveopsEvent{T}.EndDate"/> is earlier: from then on, the player can only finish what they have begun.
    /// </summary>
    public DateTime LastMoment { get; private set; }

    private List<ChallengeStep> Way => ChallengeEventData.ChallengeSteps;

    public int GetTotalChallengeSteps() => Way.Count;
    public ChallengeStep GetCurrentStep() => Way[position.Step];
    public ChallengeSubstep GetCurrentSubstep() => GetCurrentStep().challenge_substeps![position.Substep];
    public int GetCurrentStepSumOfSubstepsPrice() => GetCurrentStep().challenge_substeps!.Sum(part => part.price);
    public bool DidFinishChallenge() => position.IsAtEnd(Way);
    public int GetMaxScore() => ChallengeEventData.Milestones.Keys.Max();
    public PrizeBundle GetGrandPrizeBundle() => ChallengeEventData.Milestones[GetMaxScore()].prize_bundle;
    public int GetTotalMilestonesCompleted() => GetClaimedMilestones(position.Score, 0).Count;
    public int GetTotalItemsCompleted() => position.Substep + Way.Take(position.Step).Sum(step => step.SubstepCount);

    public Dictionary<int, AnimalChallengePrize> GetClaimedMilestones(int newScore, int oldScore) =>
        ChallengePosition.FindPrizes(ChallengeEventData.Milestones, oldScore, newScore);

    public int GetCurrentSubstepPrice()
    {
        if (!DidFinishChallenge())
            return position.PriceIn(Way);

        GameHost.Current?.Report(
            $"user step is equal or greater than the total steps: user step: {position.Step}, total steps: {Way.Count}");
        return 0;
    }

    /// <summary>Returns how many of the next parts the player can buy with these tokens.</summary>
    public int CalculateAvailableActions(long animalTokens)
    {
        int count = 0;
        for (ChallengePosition next = position; !next.IsAtEnd(Way) && next.PriceIn(Way) <= animalTokens; next = next.Next(Way))
        {
            animalTokens -= next.PriceIn(Way);
            count++;
        }

        return count;
    }

    /// <summary>Adds the animal's own pictures to those of the event.</summary>
    public void InitCustomImages(IReadOnlyDictionary<string, CharactersData> charactersData) =>
        DynamicImages = [.. DynamicImages, .. charactersData[LiveopAnimalId].images];

    /// <summary>Throws when the server refuses; nothing has changed then.</summary>
    public async Task<PurchaseStepResult> PurchaseLiveopStep()
    {
        await client.PurchaseAnimalChallengeStep();
        ChallengePosition before = position;
        position = before.Next(Way);
        return new PurchaseStepResult(true, GetClaimedMilestones(position.Score, before.Score), before.PriceIn(Way));
    }

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        FullConfig full = Json.Read<FullConfig>(res)!;
        Take(full, config);
        AnimalChallengeConfig rules = full.config!;
        LastMoment = EndDate;
        EndDate = EndDate.AddSeconds(-rules.grace_period_in_seconds);

        AnimalChallengeCustomData player = config.ReadCustomData<AnimalChallengeCustomData>()
            ?? throw new System.Text.Json.JsonException("The player's progress in the challenge is missing");
        position = new ChallengePosition(player.current_step, player.current_substep, player.score);
        LiveopAnimalId = player.liveop_animal;
        ChallengeEventData = new ChallengeEventData(
            rules.challenge_steps, FindPrizes(rules), rules.vcmultipliers_id, rules.grace_period_in_seconds, rules.id,
            rules.reminder_popup_threshold, rules.prize_popup_header, config.virtualCurrency ?? 0);

        // In the last hours, the event doesn't start any more.
        return Task.FromResult(config.serverTime < EndDate ? config.serverTime : null);
    }

    private Dictionary<int, AnimalChallengePrize> FindPrizes(AnimalChallengeConfig rules)
    {
        var prizes = new Dictionary<int, AnimalChallengePrize>(rules.milestones);
        if (rules.animal_bundles is { Count: > 0 } animals)
            prizes[prizes.Keys.Max()] = animals[LiveopAnimalId];
        return prizes;
    }

    private sealed class FullConfig : EventStructure<AnimalChallengeConfig>;

    private sealed class AnimalChallengeConfig : LiveopsStructure
    {
        public string vcmultipliers_id { get; set; } = "";

        /// <summary>The player is reminded when they can pay the next price this many times.</summary>
        public float reminder_popup_threshold { get; set; }
        public int grace_period_in_seconds { get; set; }
        public string prize_popup_header { get; set; } = "";
        public List<ChallengeStep> challenge_steps { get; set; } = [];

        /// <summary>The prizes by score.</summary>
        public Dictionary<int, AnimalChallengePrize> milestones { get; set; } = [];

        /// <summary>The last prize, by animal id.</summary>
        public Dictionary<string, AnimalChallengePrize>? animal_bundles { get; set; }
    }

    private sealed class AnimalChallengeCustomData
    {
        public int current_step { get; set; }
        public int current_substep { get; set; }
        public int score { get; set; }
        public string liveop_animal { get; set; } = "";
    }
}
