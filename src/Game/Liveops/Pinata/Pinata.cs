namespace Kestrane.Tolvik;

/// <summary>A run of an event in which the player hits toys until they open, one after the other.</summary>
public sealed class Pinata : LiveopsEvent<Pinata>
{
    private Client client = null!;

    public string SceneId { get; private set; } = "";
    public string VcMultiplierid { get; private set; } = "";

    /// <summary>The toys in their order. The last one holds the grand prize.</summary>
    public IReadOnlyList<Mission> Missions { get; private set; } = [];
    public bool HideCloseButton { get; private set; }
    public bool EntryPopupShowProgressBar { get; private set; }
    public bool EntryPopupShowGrandPrize { get; private set; }
    public bool EntryPopupShowChainIndex { get; private set; }
    public bool EntryPopupShowGrandPrizeChainIndex { get; private set; }
    public bool ShowGrandPrize { get; private set; }

    /// <summary>All hits of this run.</summary>
    public int Total { get; internal set; }

    /// <summary>The index of the current toy; equal to the number of toys when all are open.</summary>
    public int CurrentMission => HitCount.Locate(Missions, Total).Mission;

    /// <summary>The hits on the current toy.</summary>
    public int LastScore => HitCount.Locate(Missions, Total).Score;

    /// <summary>The hits that the current toy takes, or the last one when all are open.</summary>
    public int LastGoal => Missions[Math.Min(CurrentMission, Missions.Count - 1)].goal;
    public bool IsCompleted => CurrentMission == Missions.Count;

    /// <summary>Opens a match and joins it. The server decides about the progress.</summary>
    public async Task<PinataMiniGame> CreateMiniGame(string ticketId, Catalog catalog)
    {
        var game = new PinataMiniGame(client, await client.CreateMinigame(ticketId), LiveopsId, this, catalog);
        await game.Join();
        return game;
    }

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var settings = Json.Read<EventStructure<Structure>>(res)!;
        Take(settings, config);
        Structure own = settings.config!;
        if (own.missions.Count == 0 || own.missions.Exists(mission => mission.goal <= 0))
            throw new System.Text.Json.JsonException($"{LiveopsId} has no missions, or one without a goal");

        this.client = client;
        (SceneId, VcMultiplierid, Missions, Total) = (own.scene_id, own.vcmultipliers_id, own.missions, config.score ?? 0);
        (HideCloseButton, ShowGrandPrize) = (own.hide_close_button, own.show_grand_prize);
        (EntryPopupShowProgressBar, EntryPopupShowGrandPrize) = (own.entry_popup_show_progress_bar, own.entry_popup_show_grand_prize);
        (EntryPopupShowChainIndex, EntryPopupShowGrandPrizeChainIndex) =
            (own.entry_popup_show_chain_index, own.entry_popup_show_grand_prize_chain_index);
        return Task.FromResult(config.serverTime);
    }

    private sealed class Structure : LiveopsStructure
    {
        public string scene_id { get; set; } = "";
        public string vcmultipliers_id { get; set; } = "";
        public List<Mission> missions { get; set; } = [];
        public bool hide_close_button { get; set; }
        public bool show_grand_prize { get; set; }
        public bool entry_popup_show_progress_bar { get; set; }
        public bool entry_popup_show_grand_prize { get; set; }
        public bool entry_popup_show_chain_index { get; set; }
        public bool entry_popup_show_grand_prize_chain_index { get; set; }
    }
}
