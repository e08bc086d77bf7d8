using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>A building that the player has bought. Each change is made here first, then on the server, and undone if that fails.</summary>
public sealed class PlayerIslandItem
{
    private readonly Client client;
    private readonly string version;
    private readonly Func<DateTime> serverTime;

    /// <summary>The call that buys the building. All other calls for the building wait for it.</summary>
    private Task startBuildingTask = Task.CompletedTask;

    /// <summary>How often the building was broken while the game ran.</summary>
    private int breaks;

    public PlayerIslandItem(
        PlayerIslandItemRecord record, int defaultMinutePrice, Picture? defaultAvatar, Client client, string version, Func<DateTime> serverTime,
        PlayerIslandItem? before = null)
    {
        this.client = client;
        this.version = version;
        this.serverTime = serverTime;
        Id = record.id;
        BuildStartTime = record.build_start_time.ToUniversalTime();
        Completed = record.completed;
        Broken = record.is_broken;
        BoostStartTime = record.boost_start_time == default ? default : record.boost_start_time.ToUniversalTime();
        Boosts = record.boosts;
        BoostDuration = record.boost_duration;
        BoostSpeed = record.boost_speed;
        BuildDuration = record.build_duration;
        finishNowMinutePrice = record.finishNowMinutePrice ?? defaultMinutePrice;
        OtherPlayerInfo = Describe(record.attacker_info, defaultAvatar);
        breaks = (before?.breaks ?? 0) + (Broken && before is { Broken: false } ? 1 : 0);
    }

    public string Id { get; }
    public DateTime BuildStartTime { get; }
    public bool Completed { get; private set; }

    /// <summary>Whether a raid has broken the building, and it isn't repaired yet.</summary>
    public bool Broken { get; private set; }

    /// <summary>The start of the last boost; the zero time if there was none.</summary>
    public DateTime BoostStartTime { get; private set; }

    /// <summary>The number of boosts so far, including the running one.</summary>
    public int Boosts { get; private set; }

    /// <summary>In seconds.</summary>
    public int BoostDuration { get; }
    public int BoostSpeed { get; }
    public int BuildDuration { get; }

    /// <summary>The price in gems for each minute that is left.</summary>
    public int finishNowMinutePrice { get; }

    /// <summary>The player who broke the building last; empty if it was never broken.</summary>
    public OtherPlayerInfo OtherPlayerInfo { get; private set; }

    /// <summary>Names the building with its present damage. Whoever repairs it after another raid doesn't mean the last repair.</summary>
    internal string Damage => $"{Id} {breaks}";

    public bool InBoost => Timer.InBoost(serverTime());

    /// <summary>In whole seconds.</summary>
    public int RemainingBuildTime => Completed ? 0 : Timer.RemainingSeconds(serverTime());
    public bool Building => RemainingBuildTime > 0;

    public Dictionary<string, long> FinishNowPrice =>
        new() { [Currencies.GEMS] = IslandPrices.FinishNow(RemainingBuildTime, finishNowMinutePrice) };

    private BuildClock Timer => new(
        BuildStartTime, BuildDuration, Boosts, BoostStartTime == default ? null : BoostStartTime, BoostDuration, BoostSpeed);

    public Status GetStatus()
    {
        if (Completed)
            return Broken ? Status.Broken : Status.Built;

        return InBoost ? Status.Boosted : Status.UnderConstruction;
    }

    public Task StartBuilding(string? islandCollectionId, float discount) =>
        startBuildingTask = client.StartBuildItem(Id, version, islandCollectionId, discount);

    public async Task StartBoost()
    {
        DateTime before = BoostStartTime;
        Boosts++;
        BoostStartTime = serverTime();
        try
        {
            await startBuildingTask;
            await client.StartBoostIslandItem(Id, version, Boosts);
        }
        catch
        {
            Boosts--;
            BoostStartTime = before;
            throw;
        }
    }

    /// <summary>Finishes the building at once. Returns the gems that the server has taken.</summary>
    /// <param name="price">The price in gems that the player has confirmed.</param>
    public async Task<long> FinishNow(long price, bool playerIsInTutorial)
    {
        long taken = price;
        await End(async () => taken = await client.FinishNowIslandItem(Id, version, price), playerIsInTutorial);
        return taken;
    }

    public Task Complete(bool playerIsInTutorial) => End(() => client.CompleteIslandItemBuild(Id, version), playerIsInTutorial);

    public async Task Repair(string? islandCollectionId, bool isPromotionRepair, float discount)
    {
        Broken = false;
        try
        {
            await startBuildingTask;
            await client.RepairIslandItem(Id, Damage, version, isPromotionRepair, islandCollectionId, discount);
        }
        catch
        {
            Broken = true;
            throw;
        }
    }

    /// <summary>Marks the building as repaired, because the server has repaired it in another call.</summary>
    public void MarkRepaired() => Broken = false;

    /// <summary>Applies the server's news that a raid has broken the building.</summary>
    public void BreakItem(Dictionary<string, object?>? attackerInfo, Picture? defaultAvatar)
    {
        OtherPlayerInfo = Describe(attackerInfo, defaultAvatar);
        Broken = true;
        breaks++;
    }

    private async Task End(Func<Task> report, bool playerIsInTutorial)
    {
        Completed = true;
        if (playerIsInTutorial)
            return;

        try
        {
            await startBuildingTask;
            await report();
        }
        catch
        {
            Completed = false;
            throw;
        }
    }

    private static OtherPlayerInfo Describe(Dictionary<string, object?>? attacker, Picture? defaultAvatar)
    {
        var info = new OtherPlayerInfo();
        info.InitOtherPlayerInfo(attacker ?? [], defaultAvatar);
        return info;
    }
}
