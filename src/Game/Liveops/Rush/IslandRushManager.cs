using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The island rush: its badge and its way on the island's page, and what each finished island brings.</summary>
public sealed partial class IslandRushManager(EventFrame frame, IslandsManager islands, Characters characters, TitleData titleData)
    : TimedEvent<IslandRush>(frame, "IslandRush")
{
    private const string CONFIGURATION_KEY = "island_rush_configuration";
    private const string POPUP_ID = "islandRush", REWARD_POPUP_ID = "islandRushRewards", OF_NEW_FLOW = "V2", PAID_STEP = "islandRushPaid";
    private const float POINTER_SECONDS = 5f;

    private Sticker badge = null!;
    private Image hand = null!;
    private MenuTab tab = null!;
    private IslandRushFeatureFlagConfig? configuration;

    /// <summary>The rush is explained, and the island and the map show it. Otherwise there are only its badge and its popups.</summary>
    private bool UseNewFlow =>
        (configuration ??= titleData.GetDeserializedValue<IslandRushFeatureFlagConfig>(CONFIGURATION_KEY) ?? new()).use_new_flow;

    /// <summary>Steps of this run whose prizes the player has seen.</summary>
    private int SeenSteps
    {
        get => Frame.Preferences.GetInt(PAID_STEP + Event!.UninqueId);
        set => Frame.Preferences.SetInt(PAID_STEP + Event!.UninqueId, value);
    }

    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    /// <summary>An island was finished since the player has heard of a prize.</summary>
    public async Task<bool> HasReward()
    {
        await Frame.Liveops.WaitForPull();
        Event?.LevelChanged(Player.GetLevel());
        return IsAvailable() && SeenSteps < Event!.Score;
    }

    public async Task<PopUp?> RenderIslandRush(bool showLastPrizeAnimation)
    {
        if (await Frame.Router.popUps.FindAsync(GetView(POPUP_ID)) is not IslandRushPopup popup)
            return null;

        if (IsPressed)
            Report("Island_rush_popup_opened_by_badge");
        else
            Report(showLastPrizeAnimation ? "Island_rush_popup_opened_level_changed" : "Island_rush_popup_opened", WaitingPrize);
        IslandRush rush = Event!;
        TierData[] tiers =
        [
            .. rush.Prizes.Select((prize, step) => new TierData(
                rush.LevelOf(step), step < rush.Score, Resolve(prize), IsComingSoon: rush.LevelOf(step) >= islands.MaxLevel)),
        ];
        await popup.Render(characters.ById(Player.character)?.sprite, tiers, Timer, showLastPrizeAnimation);
        return popup;
    }

    /// <summary>The server has paid it with the island, so the bank holds it already: it leaves, and comes flying.</summary>
    public async Task<PopUp?> IslandRushRewardPopup()
    {
        if (await Frame.Router.popUps.FindAsync(GetView(REWARD_POPUP_ID)) is not RewardClaimPopup popup)
            return null;

        IslandRushPrize step = Event!.Prizes[Event.Score - 1];
        CatalogItem prize = Frame.Catalog.GetValidPrize(step);
        Report("Island_rush_reward_popup_opened", prize);
        await popup.Render(Resolve(step));
        IDisposable hold = Frame.Router.popUps.Hold();
        return popup.OnceClosed(() => Give(prize, hold).Forget("Giving a prize of the island rush"));
    }

    protected override void Bind(Router router)
    {
        Badge = badge = router.Put(Place.IslandLeft, "islandRushBadge", new StickerLayout("raceFlag", "stickerRush"));
        hand = badge.TappingHand().At(Spot.Middle, 50f, -30f).Hidden();
        tab = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        router.menuTabs.OnTabSelected.Add(Introduce);
        Player.OnCoinsChanged.Add(ShowReadiness);
    }

    protected override void Open(bool isFirstTime)
    {
        // Whoever joins with steps behind them has been paid elsewhere.
        if (isFirstTime)
            SeenSteps = Event!.Score;
        if (!UseNewFlow)
            return;

        if (!Event!.TutorialCompleted)
            tab.ShowNewBadge();
        tab.StartTimerOnTabButton(Frame.Clock.Provider.GetLocalNow().DateTime.AddSeconds(Event.SecondsRemaining), onTimeEndedCallback: null);
        Frame.Router.islandPage.UpdateIslandRush(isActive: true);
        Frame.Router.islandsMap.ShowIslandRush(Event.LevelOf(0)..Event.LevelOf(Event.Prizes.Count));
    }

    protected override void End()
    {
        tab.HideNewBadge();
        tab.StopTimerOnTabButton();
        Frame.Router.islandPage.UpdateIslandRush(isActive: false);
        Frame.Router.islandsMap.HideIslandRush();
    }

    protected override Task<PopUp?> RenderPopup() => RenderIslandRush(showLastPrizeAnimation: false);

    public override void Dispose()
    {
        base.Dispose();
        Player.OnCoinsChanged.Remove(ShowReadiness);
    }

    private string GetView(string id) => UseNewFlow ? id + OF_NEW_FLOW : id;

    private Dictionary<string, object?> Resolve(IslandRushPrize step) => Frame.Catalog.ResolvePrizesWithGift(
        Frame.Catalog.GetValidPrize(step), Event!.vcMultipliersId, Player.GetLevel());

    private async Task Give(CatalogItem prize, IDisposable hold)
    {
        try
        {
            IslandRush rush = Event!;
            SeenSteps = rush.Score;
            Player.ReduceVirtualCurrency(prize.GetVcsPrizes(rush.vcMultipliersId, Player.GetLevel(), 1));
            Frame.Router.ShowBalances(Player);
            await Frame.Prizes.GrantPrizes(prize, rush.vcMultipliersId, RewardGainSource.IslandRush, source: "island_rush");
            ReportGranted(prize);
            if (!rush.IsComplete)
                return;

            await Renew();
            if (!IsEventActive)
                HideBadge();
            Tell(new Moment(EventType.CompleteIslandRush));
        }
        finally
        {
            hold.Dispose();
        }
    }

    /// <summary>On the first visit to the island a hand shows where to look.</summary>
    private void Introduce(MenuTab selected)
    {
        if (selected != tab || !IsAvailable() || !UseNewFlow || Event!.TutorialCompleted)
            return;

        Event.TutorialCompleted = true;
        tab.HideNewBadge();
        CompleteTutorial();
        Point().Forget("Pointing at the island rush");
    }

    private async Task Point()
    {
        hand.Show();
        await Frame.Clock.GameDelay(POINTER_SECONDS, Frame.Router.UntilDestroyed);
        hand.Hide();
    }

    /// <summary>There are coins for the rest of the island. The last one has nothing to build yet.</summary>
    private void ShowReadiness() =>
        badge.ToggleBadge(IsAvailable() && Player.GetLevel() < islands.MaxLevel && islands.IsIslandReadyForPurchase(), 1);
}
