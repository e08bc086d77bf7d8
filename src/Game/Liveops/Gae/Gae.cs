namespace Kestrane.Tolvik;

/// <summary>A run of the board's mission bar.</summary>
public sealed class Gae : BarLiveopsEvent<Gae>
{
    /// <param name="isActive">False to wait until the running grant is over.</param>
    public void AddExtraReward(MissionExtraReward? extraReward, bool isActive)
    {
        if (extraReward != null)
            GaeBase.AddExtraReward(extraReward, isActive);
    }

    /// <summary>The points for a source; 0 for an unknown one.</summary>
    public int GetRewardScore(string type) => GaeBase.GetRewardScore(type);

    /// <summary>Sets the end of the first bar, whose time begins when the player reaches its level.</summary>
    public void SetTutorialEndDate(DateTime currentServerTime) => EndDate = currentServerTime.AddSeconds(DurationInSeconds);

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        BarEventStructure<GaeConfig> full = Json.Read<BarEventStructure<GaeConfig>>(res)!;
        Take(full, config);
        DurationInSeconds = full.config!.duration;
        await TakeBar(full.GaeBase, config);
        AddExtraReward(ReadExtraReward(config, catalog), isActive: true);
        return config.serverTime;
    }

    /// <summary>Null when the reward can't be read, because the bar works without it.</summary>
    private static MissionExtraReward? ReadExtraReward(LiveopsConfig config, Catalog catalog)
    {
        try
        {
            return config.ReadCustomData<GaeExtraReward>() is { } waiting ? new MissionExtraReward(waiting) : null;
        }
        catch (Exception failure) when (failure is System.Text.Json.JsonException or FormatException)
        {
            catalog.Report("Error parsing GaeExtraReward", failure);
            return null;
        }
    }

    private sealed class GaeConfig : LiveopsStructure
    {
        /// <summary>In seconds.</summary>
        public int duration { get; set; }
    }
}
