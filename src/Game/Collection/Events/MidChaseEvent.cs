namespace Kestrane.Tolvik;

/// <summary>More sets in the album for a while. Who has them all gets more for the whole album.</summary>
public sealed class MidChaseEvent : LiveopsEvent<MidChaseEvent>
{
    private Client client = null!;
    private string runId = "";

    public string ParentAlbumId { get; private set; } = "";
    public float MultiplierValue { get; private set; }
    public List<string> MultiplierCurrencies { get; private set; } = [];
    public string VcMultipliersId { get; private set; } = "";

    /// <summary>Both by set.</summary>
    public Dictionary<string, SeasonalAlbumsPrize> SetPrizes { get; private set; } = [];
    public Dictionary<string, SetData> SetData { get; private set; } = [];

    /// <summary>Until then its cards can be won.</summary>
    public DateTime ActiveEndDate { get; private set; }

    /// <summary>The player has been shown what it is.</summary>
    public bool TutorialCompleted { get; private set; }
    public int SetCount => SetData.Count;
    public IReadOnlyCollection<string> MidChaseSetIds => SetData.Keys;

    protected override string RunId => runId;

    public int GetSecondsRemaining(DateTime serverTime, MidChasePhase phase) => SecondsRemaining = (int)Math.Clamp(
        ((phase == MidChasePhase.Active ? ActiveEndDate : EndDate) - serverTime).TotalSeconds, 0, int.MaxValue);

    public void CompleteTutorial() => TellTutorial().Forget("Telling that the chase was explained");

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        var settings = Json.Read<EventStructure<MidChaseConfig>>(res)!;

        // Its sets have pictures enough without any of its own.
        settings.art ??= new EventArt();
        Take(settings, config);
        MidChaseConfig chase = settings.config!;

        // Reports know it without its pictures.
        (runId, Id) = (Id, chase.id);
        (ParentAlbumId, VcMultipliersId, MultiplierValue) = (chase.parent_album_id, chase.vcmultipliers_id, chase.album_multiplier);
        (MultiplierCurrencies, SetPrizes, SetData) = (chase.album_multiplier_currencies, chase.set_prizes, chase.sets_data);
        ActiveEndDate = Dates.ReadServerDate(settings.schedule!.client_active_end_time);
        TutorialCompleted = config.ReadCustomData<MidChaseCustomData>()?.tutorial_completed ?? true;
        return Task.FromResult(config.serverTime);
    }

    private async Task TellTutorial()
    {
        await client.CompleteLiveopsTutorial("MidChase");
        TutorialCompleted = true;
    }
}

public sealed class MidChaseConfig : LiveopsStructure
{
    public string parent_album_id = "", vcmultipliers_id = "";
    public float album_multiplier;
    public List<string> album_multiplier_currencies = [];
    public Dictionary<string, SeasonalAlbumsPrize> set_prizes = [];
    public Dictionary<string, SetData> sets_data = [];
}

public sealed class MidChaseCustomData
{
    public bool tutorial_completed;
}

public enum MidChasePhase
{
    /// <summary>Its cards can be won.</summary>
    Active,

    /// <summary>Whoever took part still sees it.</summary>
    Passive,
    Ended
}

/// <summary>What the player has yet to be shown of the chase.</summary>
public enum MidChaseTutorialType
{
    None,
    Tutorial,
    Intro
}
