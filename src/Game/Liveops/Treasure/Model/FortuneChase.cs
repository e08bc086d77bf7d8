namespace Kestrane.Tolvik;

/// <summary>A phase of an event with buried treasures.</summary>
public sealed class FortuneChase : BarLiveopsEvent<FortuneChase>
{
    public const string SAND = "fortunechase", BALLOONS = "poppin_craze", ROCK = "zezezerovudiriz";

    public FortuneChaseConfig Config { get; private set; } = null!;
    public string GameType { get; private set; } = SAND;

    public bool IsCompleted { get; private set; }

    public void Complete() => IsCompleted = true;

    public override Dictionary<string, object?> ConvertToDictionary()
    {
        Dictionary<string, object?> view = base.ConvertToDictionary();
        (view["isComplete"], view["isFortuneChase"]) = (IsCompleted && IsLastPhase(), true);
        return view;
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var settings = Json.Read<BarEventStructure<FortuneChaseConfig>>(res)!;
        Take(settings, config);
        Config = settings.config!;
        GameType = Config.game_type.Length > 0 ? Config.game_type : SAND;
        IsCompleted = config.playerLevel >= LockStartingLevel && (config.isComplete ?? await client.IsFortuneChaseComplete());
        await TakeBar(settings.GaeBase, config);
        return config.serverTime;
    }
}
