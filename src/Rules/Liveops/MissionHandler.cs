using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>
/// Counts the points of a bar, and finds the prizes that a gain reaches. A bar has missions one after the other, which can have milestones.
/// Game and server both use it, so that they pay the same prizes.
/// </summary>
public sealed class MissionHandler
{
    private readonly bool loopLastMission;
    private readonly int lastMissionIndex;
    private readonly List<Mission>? missionsConfig;

    private bool areAllMissionsCompleted;
    private MissionExtraReward? nextExtraReward;

    /// <param name="total">The number of all points that the player has so far.</param>
    public MissionHandler(GaeBaseServerData bar, int total)
    {
        missionsConfig = bar.missions ?? [];
        loopLastMission = bar.loopLastMission;
        lastMissionIndex = missionsConfig.Count - 1;

        Total = Score = total;
        Missions = new Queue<Mission>(missionsConfig);
        FinalMission = loopLastMission ? null : missionsConfig.LastOrDefault();
        VCMultipliersId = bar.vcmultipliers_id;
        RewardedFrom = bar.rewards;
        PossibleRewardsData = bar.possible_rewards;
    }

    /// <summary>Creates the bar of an offer. It ends with its last mission, and has no table of sources.</summary>
    public MissionHandler(string? multipliersId, int score, List<Mission> missions)
    {
        Total = Score = score;
        Missions = new Queue<Mission>(missions);
        FinalMission = missions.LastOrDefault();
        VCMultipliersId = multipliersId;
    }

    /// <summary>The number of all points so far.</summary>
    public int Total { get; set; }

    /// <summary>The number of points since the start of the current mission.</summary>
    public int Score { get; set; }

    /// <summary>The number of completed missions. If the last mission repeats, each time counts.</summary>
    public int Mission { get; set; }

    /// <summary>The mission that the player is in. Null before <see cref="Init"/>.</summary>
    public Mission CurrentMission { get; set; } = null!;

    /// <summary>The mission that was completed last; before that, the current one.</summary>
    public Mission? LastMission { get; set; }

    /// <summary>The mission that ends the bar; null if the last mission repeats.</summary>
    public Mission? FinalMission { get; set; }

    /// <summary>The missions after the current one.</summary>
    public Queue<Mission> Missions { get; private set; }

    /// <summary>Extra prizes by the index of their mission.</summary>
    public Dictionary<int, MissionExtraReward> ExtraRewards { get; } = [];

    public string? VCMultipliersId { get; set; }

    public List<GaeReward>? RewardedFrom { get; set; }

    /// <summary>The table of sources in rows, each a map whose "rowsData" holds the entries of one section.</summary>
    public List<Dictionary<string, object?>>? PossibleRewards { get; set; }

    public List<Dictionary<string, object?>>? PossibleRewardsData { get; set; }

    public int CurrentMissionIndex => Math.Min(Mission, lastMissionIndex);

    public MissionExtraReward? CurrentExtraReward => ExtraRewards.GetValueOrDefault(CurrentMissionIndex);

    public bool AreAllMissionsCompleted() => areAllMissionsCompleted;

    public Task InitMissionBase()
    {
        try
        {
            Init();
            return Task.CompletedTask;
        }
        catch (Exception exception)
        {
            return Task.FromException(exception);
        }
    }

    /// <summary>Finds the mission that the points have reached.</summary>
    public void Init()
    {
        PossibleRewards = GroupByPossibleRewards();
        ExtractMission();
        LastMission ??= CurrentMission;
    }

    /// <summary>Keeps a full bar full. Without this, its final mission would start again.</summary>
    public void StayFull()
    {
        if (FinalMission != null && missionsConfig != null && Total >= missionsConfig.Sum(mission => (long)mission.goal))
            (areAllMissionsCompleted, Score) = (true, CurrentMission.goal);
    }

    public void GrantTotalScore(int amount) => Total += amount;

    /// <summary>Adds points to the current mission. Completes this one at most.</summary>
    public void GrantScore(int amount)
    {
        Score += amount;
        if (Score < CurrentMission.goal)
            return;

        Score -= CurrentMission.goal;
        MoveToNextMission();
        if (!loopLastMission && LastMission == FinalMission)
            areAllMissionsCompleted = true;
    }

    /// <summary>Returns the prizes that a gain would reach: one list for each goal, in the order of the bar.</summary>
    public List<List<PrizeBundle>> CalculatePrizes(int amount, IPrizeCatalog catalog)
    {
        var gain = new Gain(Score, (long)Score + amount, catalog);

        long end = gain.ProcessMission(CurrentMission, 0, CurrentExtraReward);
        foreach (Mission mission in Missions)
            end = gain.ProcessMission(mission, end, null);

        if (loopLastMission && missionsConfig is [.., { goal: > 0 } last] && gain.To >= end)
        {
            long start = end + Math.Max(0, gain.From - end) / last.goal * last.goal;
            while (start <= gain.To)
                start = gain.ProcessMission(last, start, null);
        }

        return gain.Prizes;
    }

    /// <summary>Returns the points of a source in the table; 0 if the table doesn't contain it.</summary>
    public int GetRewardScore(string id) => (PossibleRewards ?? [])
        .SelectMany(row => (List<Dictionary<string, object?>>)row["rowsData"]!)
        .FirstOrDefault(entry => Text(entry, "id") == id) is { } found ? (int)found["prize"]! : 0;

    /// <summary>Returns the next milestone in the current mission; null if there is none.</summary>
    public Mission? GetClosestMilestone() => CurrentMission?.milestones?.Find(milestone => milestone.goal > Score);

    /// <param name="isActive">Whether to add the prize at once. If false, it is added after the running gain, so that it doesn't belong to
    /// its prizes.</param>
    public void AddExtraReward(MissionExtraReward reward, bool isActive)
    {
        if (isActive)
            ExtraRewards[reward.mission_index] = reward;
        else
            nextExtraReward = reward;
    }

    public void ApplyNextExtraReward()
    {
        if (nextExtraReward == null)
            return;

        ExtraRewards[nextExtraReward.mission_index] = nextExtraReward;
        nextExtraReward = null;
    }

    public void RemoveCurrentExtraReward() => ExtraRewards.Remove(CurrentMissionIndex);

    public void ClaimCurrentExtraReward() => CurrentExtraReward?.Claim();

    /// <summary>Sets the bar to that many points, without giving prizes.</summary>
    public void Reset(int total = 0)
    {
        if (missionsConfig == null)
            throw new InvalidOperationException("The bar of an offer can't start over");

        Total = Score = total;
        Missions = new Queue<Mission>(missionsConfig);
        (areAllMissionsCompleted, LastMission) = (false, null);
        ExtractMission();
        LastMission ??= CurrentMission;
        StayFull();
    }

    public Dictionary<string, object?> ConvertToDictionary() => new()
    {
        ["currentMission"] = CurrentMission.ToDictionary(),
        ["lastMission"] = LastMission!.ToDictionary(),
        ["gaeMissions"] = Missions,
        ["rewardedFrom"] = RewardedFrom,
        ["possibleRewards"] = PossibleRewards,
        ["totalScore"] = Total,
        ["score"] = Score,
        ["currentMissionIndex"] = Mission,
        ["totalMissionsCount"] = missionsConfig?.Count ?? 0,
    };

    private void ExtractMission()
    {
        if (loopLastMission && missionsConfig is [.., { goal: <= 0 }])
            throw new InvalidDataException("A mission that repeats needs a goal above 0");

        CurrentMission = Missions.Dequeue();
        Mission = 0;
        while (Score >= CurrentMission.goal)
        {
            // The bar ends here only if the points exceed the final mission by its whole length again.
            if (!loopLastMission && LastMission == FinalMission)
            {
                areAllMissionsCompleted = true;
                return;
            }

            Score -= CurrentMission.goal;
            Advance();
        }
    }

    private void MoveToNextMission()
    {
        ClaimCurrentExtraReward();
        Advance();
    }

    private void Advance()
    {
        LastMission = CurrentMission;
        CurrentMission = Missions.TryDequeue(out Mission? next) ? next : CurrentMission;
        Mission++;
    }

    private List<Dictionary<string, object?>>? GroupByPossibleRewards()
    {
        if (PossibleRewardsData == null)
            return null;

        var rows = new List<Dictionary<string, object?>>();
        var sections = new HashSet<string>();
        List<Dictionary<string, object?>> row = [];
        foreach (Dictionary<string, object?> entry in PossibleRewardsData)
        {
            if (sections.Add(Text(entry, "section")))
                rows.Add(new() { ["rowsData"] = row = [] });

            string id = Text(entry, "id");
            // The configuration may be shared, so the row gets its own copy.
            row.Add(new(entry) { ["prize"] = RewardedFrom!.Find(reward => reward.id == id)?.value ?? 0 });
        }
        return rows;
    }

    private static string Text(Dictionary<string, object?> entry, string key) =>
        Convert.ToString(entry[key], CultureInfo.InvariantCulture) ?? "";

    /// <summary>A gain of points, counted from the start of the current mission. Goals at its first point were reached before.</summary>
    private sealed record Gain(long From, long To, IPrizeCatalog Catalog)
    {
        public List<List<PrizeBundle>> Prizes { get; } = [];

        /// <summary>Adds the mission's prizes that the gain reaches, and returns the start of the next mission.</summary>
        public long ProcessMission(Mission mission, long start, MissionExtraReward? extra)
        {
            foreach (Mission milestone in mission.milestones ?? [])
            {
                if (Reaches(start + milestone.goal))
                    Prizes.Add([Catalog.GetValidPrizeBundle(milestone)]);
            }

            long end = start + mission.goal;
            if (Reaches(end))
            {
                Prizes.Add([Catalog.GetValidPrizeBundle(mission)]);
                if (extra is { IsClaimed: false })
                    Prizes[^1].Add(Catalog.GetValidPrizeBundle(extra));
            }
            return end;
        }

        private bool Reaches(long place) => From < place && place <= To;
    }
}
