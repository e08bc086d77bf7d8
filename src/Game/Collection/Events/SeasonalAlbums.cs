using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>One run of the season's album.</summary>
public sealed class SeasonalAlbums : LiveopsEvent<SeasonalAlbums>, IHoldsSets
{
    /// <summary>Seconds after the start in which players can look at the album, but not win cards.</summary>
    public int PreReleaseDuration { get; private set; }

    /// <summary>The prize for completing the album the first time, the second time, and so on.</summary>
    public List<SeasonalAlbumsPrize> CompletionPrize { get; private set; } = [];
    public string VcMultipliersId { get; private set; } = "";

    /// <summary>By set id.</summary>
    public Dictionary<string, SeasonalAlbumsPrize> SetPrizes { get; private set; } = [];
    public Dictionary<string, SetData> SetData { get; private set; } = [];

    /// <summary>The album's bar, which counts different cards.</summary>
    public GaeBaseServerData Gae { get; private set; } = null!;

    /// <summary>How many times the player has completed this album and begun it again.</summary>
    public int CompletionCount { get; private set; }

    /// <summary>A completed chase has raised the current prize for the whole album.</summary>
    public bool MidChaseApplied { get; private set; }

    /// <summary>What completed chases will add to the next prize that isn't raised yet.</summary>
    public ChaseRaise? WonChase { get; private set; }

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var settings = Json.Read<EventStructure<SeasonalAlbumsConfig>>(res)!;
        Take(settings, config);
        SeasonalAlbumsConfig album = settings.config!;
        (PreReleaseDuration, VcMultipliersId) = (album.pre_release_duration, album.vcmultipliers_id);
        (CompletionPrize, SetPrizes, SetData) = (album.completion_prize, album.set_prizes, album.sets_data);
        Gae = album.gaeBase ?? throw new System.Text.Json.JsonException("The album's bar is missing");
        CompletionCount = config.albumsCompletionCount ?? 0;
        SeasonalAlbumsCustomData? custom = config.ReadCustomData<SeasonalAlbumsCustomData>();
        (MidChaseApplied, WonChase) = (custom?.midchase_applied ?? false, custom?.midchase_won);
        return Task.FromResult(config.serverTime);
    }
}

public sealed class SeasonalAlbumsConfig : LiveopsStructure
{
    public string album_id = "", vcmultipliers_id = "";
    public int pre_release_duration;
    public List<SeasonalAlbumsPrize> completion_prize = [];
    public Dictionary<string, SeasonalAlbumsPrize> set_prizes = [];
    public Dictionary<string, SetData> sets_data = [];
    public GaeBaseServerData? gaeBase;
}

public sealed class SeasonalAlbumsPrize : IPrizeBundleSet
{
    public PrizeBundle prize_bundle { get; set; }
    public PrizeBundle backup_prize_bundle { get; set; }
}

public sealed class SeasonalAlbumsCustomData
{
    public bool midchase_applied;

    [System.Text.Json.Serialization.JsonIgnore(Condition = System.Text.Json.Serialization.JsonIgnoreCondition.WhenWritingNull)]
    public ChaseRaise? midchase_won;
}

/// <summary>The pictures of a set.</summary>
public sealed class SetData
{
    public List<Dictionary<string, object?>> images = [];
}
