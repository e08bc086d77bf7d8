namespace Kestrane.Tolvik;

/// <summary>A run of the island rush: for some days, each finished island is a step, and each step has a prize.</summary>
public sealed class IslandRush : LiveopsEvent<IslandRush>
{
    private int startLevel;

    /// <summary>The prizes, one for each step.</summary>
    public IReadOnlyList<IslandRushPrize> Prizes { get; private set; } = [];
    public string vcMultipliersId { get; private set; } = "";

    /// <summary>The number of steps that the player has reached.</summary>
    public int Score { get; private set; }
    public bool IsComplete => Score == Prizes.Count;

    /// <summary>The run was complete when the game read it.</summary>
    public bool WasComplete { get; private set; }

    /// <summary>The player has seen the rush explained, on this device or another.</summary>
    public bool TutorialCompleted { get; set; }

    /// <summary>Returns the level whose island leads to a step.</summary>
    public int LevelOf(int step) => startLevel + step;

    /// <summary>
    /// Sets the level at which the run was completed. The player may have reached further levels since, but the steps stay with their islands.
    /// </summary>
    public void EndedAt(int level) => startLevel = level - Score;

    /// <summary>Counts the steps up to the level. A level that is reported again doesn't count twice.</summary>
    public override void LevelChanged(int level)
    {
        base.LevelChanged(level);
        Score = Math.Clamp(level - startLevel, Score, Prizes.Count);
    }

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        IslandRushStructure settings = Json.Read<IslandRushStructure>(res)!;
        Take(new EventStructure<LiveopsStructure> { config = settings.base_config, schedule = settings.schedule, art = settings.art }, config);
        (Prizes, vcMultipliersId, Score) =
            (settings.config.prize_bundle_ids, settings.config.vcmultipliers_id, Math.Min(config.score ?? 0, settings.config.prize_bundle_ids.Count));
        WasComplete = IsComplete;
        startLevel = Math.Max(config.playerLevel, StartingLevelAvailable) - Score;
        TutorialCompleted = config.ReadCustomData<IslandRushCustomData>()?.tutorial_completed ?? true;
        return Task.FromResult(config.serverTime);
    }
}

public sealed class IslandRushStructure
{
    public IslandRushConfig config = new();
    public LiveopsStructure? base_config;
    public EventSchedule? schedule;
    public EventArt? art;
}

public sealed class IslandRushConfig
{
    public string vcmultipliers_id = "";
    public List<IslandRushPrize> prize_bundle_ids = [];
}

public sealed class IslandRushPrize : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}

public sealed class IslandRushCustomData
{
    public bool tutorial_completed;
}
