namespace Kestrane.Tolvik;

/// <summary>A phase of the duel event.</summary>
public sealed class DuelEvent : LiveopsEvent<DuelEvent>
{
    public const string STREAK_VARIANT = "streak";

    private DuelConfig settings = new();

    public string Variant => settings.variant;
    public int TargetWins => settings.target_wins;
    public int DuelDurationSeconds => settings.duel_duration_seconds;
    public bool RestEnabled => settings.rest_enabled;
    public string VcMultipliersId => settings.vcmultipliers_id;

    /// <summary>Null when the event has none.</summary>
    public IPrizeBundleSet? GrandPrize => settings.grand_prize;

    /// <summary>The steps on the way to the grand prize, one for each win.</summary>
    public IReadOnlyList<DuelStep> Steps => settings.steps;
    public bool EntryPopupShowGrandPrize => settings.entry_popup_show_grand_prize;

    /// <summary>A loss costs the wins so far, unless they are saved.</summary>
    public bool IsStreak => Variant == STREAK_VARIANT;

    public bool TutorialCompleted { get; set; }

    public override Dictionary<string, object?> ConvertToDictionary() => new(base.ConvertToDictionary())
    {
        ["variant"] = Variant,
        ["targetWins"] = TargetWins,
        ["restEnabled"] = RestEnabled,
        ["tutorialCompleted"] = TutorialCompleted,
    };

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var structure = Json.Read<EventStructure<DuelConfig>>(res);

        // The badge and the panel have pictures of their own, so the event's art may be missing.
        structure?.art ??= new EventArt();
        Take(structure, config);
        settings = structure!.config!;
        Id = settings.id;

        // Later phases need no explanation, and neither does an event whose server keeps no custom data.
        TutorialCompleted = (IsConsecutive && ChainIndex > 1) || config.ReadCustomData<DuelCustomData>() is not { tutorial_completed: false };
        return Task.FromResult(config.serverTime);
    }
}

public sealed class DuelConfig : LiveopsStructure
{
    public string variant = "", vcmultipliers_id = "";
    public int target_wins, duel_duration_seconds;
    public bool rest_enabled, entry_popup_show_grand_prize;
    public List<DuelStep> steps = [];
    public BundleSet? grand_prize;
}

public sealed class DuelCustomData
{
    public bool tutorial_completed;
}
