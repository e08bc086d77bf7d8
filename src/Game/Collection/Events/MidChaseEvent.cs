namespace Kestrane.Tolvik;

/// <summary>Additional sets in the album for a limited time. Completing them raises the prize for the whole album.</summary>
public sealed class MidChaseEvent : LiveopsEvent<MidChaseEvent>, IHoldsSets
{
    private Client client = null!;
    private string runId = "";

    public string ParentAlbumId { get; private set; } = "";
    public float MultiplierValue { get; private set; }
    public List<string> MultiplierCurrencies { get; private set; } = [];
    public string VcMultipliersId { get; private set; } = "";

    /// <summary>By set id.</summary>
    public Dictionary<string, SeasonalAlbumsPrize> SetPrizes { get; private set; } = [];
    public Dictionary<string, SetData> SetData { get; private set; } = [];

    /// <summary>The time until which the chase's cards can be won.</summary>
    public DateTime ActiveEndDate { get; private set; }

    /// <summary>The player has seen the explanation of the chase.</summary>
    public bool TutorialCompleted { get; private set; }
    public int SetCount => SetData.Count;
    public IReadOnlyCollection<string> MidChaseSetIds => SetData.Keys;

    protected override string RunId => runId;

    public int GetSecondsRemaining(DateTime serverTime, MidChasePhase phase) => SecondsRemaining = (int)Math.Clamp(
        ((phase == MidChasePhase.Active ? ActiveEndDate : EndDate) - serverTime).TotalSeconds, 0, int.MaxValue);

    public void CompleteTutorial() => TellTutorial().Forget("Saving that the chase was explained");

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        this.client = client;
        var settings = Json.Read<EventStructure<MidChaseConfig>>(res)!;

        // The sets have pictures of their own, so the event may come without any.
        settings.art ??= new EventArt();
        Take(settings, config);
        MidChaseConfig chase = settings.config!;

        // Analytics events use the id without the part for the pictures.
        (runId, Id) = (Id, chase.id);
        (ParentAlbumId, VcMultipliersId, MultiplierValue) = (chase.parent_album_id, chase.vcmultipliers_id, chase.album_multiplier);
        (MultiplierCurrencies, SetPrizes, SetData) = (chase.album_multiplier_currencies, chase.set_prizes, chase.sets_data);
        ActiveEndDate = Dates.ReadServerDate(settings.schedule!.client_active_end_time);
        TutorialCompleted = config.ReadCustomData<MidChaseCustomData>()?.tutorial_completed ?? true;
        return Task.FromResult(config.serverTime);
    }

    private async Task TellTutorial()
    {
        await client.CompleteLiveopsTutorial(LiveopsId);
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
    /// <summary>Cards of the chase can be won.</summary>
    Active,

    /// <summary>No more cards can be won, but players who took part still see the chase.</summary>
    Passive,
    Ended
}

/// <summary>The explanation of the chase that the player hasn't seen yet.</summary>
public enum MidChaseTutorialType
{
    None,
    Tutorial,
    Intro
}
