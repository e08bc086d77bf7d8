using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The island rush: its badge and its steps on the island's page, and the prize for each finished island.</summary>
public sealed partial class IslandRushManager(
    EventFrame frame, IslandsManager islands, Characters characters, TitleData titleData, MissedPrizes missed)
    : TimedEvent<IslandRush>(frame, "IslandRush")
{
    private const string POPUP_ID = "islandRush", REWARD_POPUP_ID = "islandRushRewards", OF_NEW_FLOW = "V2";

    /// <summary>Keys under which the device keeps the last completed run, and the level at which it was completed.</summary>
    private const string COMPLETED_RUN = "islandRushId", COMPLETED_LEVEL = "islandRushLevel";
    private const float POINTER_SECONDS = 5f, STEP_DELAY = 0.5f;

    private Sticker badge = null!;
    private Image hand = null!;
    private MenuTab tab = null!;
    private IslandRushFeatureFlagConfig? configuration;

    /// <summary>
    /// True if the rush is explained to the player, and shown on the island's page and the map. Otherwise it has only its badge and its popups.
    /// </summary>
    private bool UseNewFlow => (configuration ??= IslandRushFeatureFlagConfig.Read(titleData)).use_new_flow;

    /// <summary>The prize that was paid with the last step. It stays the same when the player's level changes.</summary>
    private WaitingPrize? waiting;

    /// <summary>The last run, whose prize may still wait.</summary>
    private IslandRush? ended;

    /// <summary>True from the preparation of a prize's popup until its grant begins, so that no second popup shows the same prize.</summary>
    private bool isGiving;
    private bool isIntroducing;

    /// <summary>Another device has shown how the run was completed, so there is nothing left to see here.</summary>
    private bool IsCompletedElsewhere => Event is { IsComplete: true } rush && Frame.Preferences.GetText(COMPLETED_RUN) != rush.UninqueId;

    /// <summary>True while a hand points at the rush. Other introductions wait meanwhile.</summary>
    public bool IsTutorialFlowActive { get; private set; }

    /// <summary>True while a prize of the run waits for the player.</summary>
    protected override bool IsBusy => missed.IsWaiting(WaitingSources.RUSH);

    public override bool ShowEntryPopup() => IsAvailable() && !IsCompletedElsewhere && !HasSeenLiveopsPopup();

    /// <summary>Returns whether a prize for a finished island waits for the player. It may do so even after the end of the run.</summary>
    public async Task<bool> HasReward()
    {
        await Frame.Liveops.WaitForPull();
        Event?.LevelChanged(Player.GetLevel());
        waiting = await missed.Find(WaitingSources.RUSH);
        return waiting != null && !isGiving;
    }

    public override void LevelChanged(bool unlockManagerIsActive)
    {
        base.LevelChanged(unlockManagerIsActive);
        if (Event is not { IsComplete: true, WasComplete: false } rush || Frame.Preferences.GetText(COMPLETED_RUN) == rush.UninqueId)
            return;

        Frame.Preferences.SetText(COMPLETED_RUN, rush.UninqueId);
        Frame.Preferences.SetInt(COMPLETED_LEVEL, Player.GetLevel());
    }

    public async Task<PopUp?> RenderIslandRush(bool showLastPrizeAnimation)
    {
        if (await Frame.Router.popUps.FindAsync(GetView(POPUP_ID)) is not IslandRushPopup popup)
            return null;

        CatalogItem? prize = waiting == null ? null : missed.MakeItem(waiting);
        if (IsPressed)
            Report("Island_rush_popup_opened_by_badge");
        else
            Report(showLastPrizeAnimation ? "Island_rush_popup_opened_level_changed" : "Island_rush_popup_opened", prize);
        IslandRush rush = Event!;
        TierData[] tiers = [.. rush.Prizes.Select((_, step) => Describe(rush, step))];
        await popup.Render(characters.ById(Player.character)?.sprite, tiers, Timer, showLastPrizeAnimation, rush.DynamicImages);
        return showLastPrizeAnimation ? popup : popup.OnceClosed(IntroduceSoon);
    }

    /// <summary>
    /// Returns the popup with the waiting prize. The server has paid the prize with the island, so it is taken out of the balances again, and
    /// flies back in.
    /// </summary>
    public async Task<PopUp?> IslandRushRewardPopup()
    {
        if (waiting is not { } paid || isGiving)
            return null;

        isGiving = true;
        PopUp? shown = null;
        try
        {
            if (await Frame.Router.popUps.FindAsync(GetView(REWARD_POPUP_ID)) is not RewardClaimPopup popup)
                return null;

            CatalogItem prize = missed.MakeItem(paid);
            Report("Island_rush_reward_popup_opened", prize);
            await popup.Render(Resolve(paid));
            return shown = Frame.Router.popUps.HoldOnceClosed(popup, () => Give(paid, prize), "Giving a prize of the island rush");
        }
        finally
        {
            isGiving = shown != null;
        }
    }

    protected override void Bind(Router router)
    {
        Badge = badge = router.Put(Place.IslandLeft, "islandRushBadge", new StickerLayout("raceFlag", "stickerRush"));
        hand = badge.TappingHand().At(Spot.Middle, 50f, -30f).Hidden();
        tab = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        router.menuTabs.OnTabSelected.Add(selected =>
        {
            if (selected == tab && IsBusy)
                GiveBeforeBuilding().Forget("Giving a prize of the island rush on the island");
        });
        Player.OnCoinsChanged.Add(ShowReadiness);
        islands.OnNewIslandShown += HidePrizeSoon;
        islands.OnNewIslandShown += ShowReadiness;
    }

    protected override void Open(bool isFirstTime)
    {
        if (Event!.IsComplete && Frame.Preferences.GetText(COMPLETED_RUN) == Event.UninqueId)
            Event.EndedAt(Frame.Preferences.GetInt(COMPLETED_LEVEL));
        if (!UseNewFlow)
            return;

        tab.ShowNews(Event.UninqueId);
        if (HasSeenLiveopsPopup())
            IntroduceSoon();
        tab.StartTimerOnTabButton(MenuTabConstants.RUSH_TIMER, LocalEnd, onTimeEndedCallback: null);
        Frame.Router.islandPage.UpdateIslandRush(isActive: true);
        Frame.Router.islandsMap.ShowIslandRush(Event.LevelOf(0)..Event.LevelOf(Event.Prizes.Count));
    }

    protected override void End()
    {
        ended = Event;
        tab.HideNewBadge();
        tab.StopTimerOnTabButton(MenuTabConstants.RUSH_TIMER);
        Frame.Router.islandPage.UpdateIslandRush(isActive: false);
        Frame.Router.islandsMap.HideIslandRush();
    }

    protected override void RenderBadge()
    {
        base.RenderBadge();
        ShowReadiness();
    }

    protected override async Task<PopUp?> RenderPopup() => IsCompletedElsewhere ? null : await RenderIslandRush(showLastPrizeAnimation: false);

    public override void Dispose()
    {
        base.Dispose();
        Player.OnCoinsChanged.Remove(ShowReadiness);
        islands.OnNewIslandShown -= HidePrizeSoon;
        islands.OnNewIslandShown -= ShowReadiness;
    }

    private string GetView(string id) => UseNewFlow ? id + OF_NEW_FLOW : id;

    private TierData Describe(IslandRush rush, int step)
    {
        int level = rush.LevelOf(step);
        bool isPaidNow = waiting != null && step == rush.Score - 1;
        return new TierData(
            islands.NameOf(level), level, IsCompleted: step < rush.Score, IsLocked: step > rush.Score,
            isPaidNow ? Resolve(waiting!) : ResolveOf(rush, step, level + 1),
            IsComingSoon: level >= islands.MaxLevel);
    }

    /// <param name="next">The level that the player reaches with the step. The prize is paid there, and depends on it.</param>
    private Dictionary<string, object?> ResolveOf(IslandRush rush, int step, int next) =>
        Frame.Catalog.ResolvePrizesWithGift(Frame.Catalog.GetPrizeOfLevel(next, rush.Prizes[step]), rush.vcMultipliersId, next);

    private Dictionary<string, object?> Resolve(WaitingPrize paid) =>
        Frame.Catalog.ResolvePrizesWithGift(missed.MakeItem(paid), paid.MultipliersId, paid.Level);

    private void HidePrizeSoon() => HidePrize().Forget("Leaving the prize of the island rush out of the counters");

    /// <summary>The balances already include a waiting prize, but the counters add it only when it flies in.</summary>
    private async Task HidePrize()
    {
        if (await missed.Find(WaitingSources.RUSH) != null)
            missed.HideUntold();
    }

    /// <summary>
    /// Gives a waiting prize when the player opens the island's page. Usually it comes with the first bridge, but the balances already include
    /// it, and the player could spend it here.
    /// </summary>
    private async Task GiveBeforeBuilding()
    {
        Popups popups = Frame.Router.popUps;
        await WaitWhile(() => !popups.IsQuiet);
        if (tab.IsSelected() && await HasReward() && popups.IsQuiet && await IslandRushRewardPopup() is { } popup)
            await popups.Open(popup);
    }

    private async Task Give(WaitingPrize paid, CatalogItem prize)
    {
        (waiting, isGiving) = (null, false);
        await missed.Give(paid, RewardGainSource.IslandRush, "island_rush");
        ReportGranted(prize);
        if (Event is not { IsComplete: true } || IsBusy)
            return;

        // Without the new flow, the popup keeps showing the islands until the run's time is up.
        if (UseNewFlow)
        {
            await Renew();
            if (!IsEventActive)
                HideBadge();
        }
        Tell(new Moment(EventType.CompleteIslandRush));
    }

    private void IntroduceSoon()
    {
        if (UseNewFlow && !isIntroducing && Event is { TutorialCompleted: false } rush)
            Introduce(rush).Forget("Showing the way to the island rush");
    }

    /// <summary>Lets a hand point at the island's tab, and then at the badge there: each until it is pressed, or for some seconds.</summary>
    private async Task Introduce(IslandRush rush)
    {
        isIntroducing = true;
        try
        {
            await WaitForQuietBoard();
            if (rush != Event)
                return;

            IsTutorialFlowActive = true;
            if (tab.IsSelected() || await PointAtTab())
            {
                await Frame.Clock.GameDelay(STEP_DELAY, Frame.Router.UntilDestroyed);
                await PointAtBadge();
            }
            rush.TutorialCompleted = true;
            CompleteTutorial();
        }
        finally
        {
            isIntroducing = IsTutorialFlowActive = false;
        }
    }

    /// <summary>Returns whether the player has opened the tab in time.</summary>
    private async Task<bool> PointAtTab()
    {
        MenuTabs tabs = Frame.Router.menuTabs;
        var selected = new TaskCompletionSource();
        void See(MenuTab next)
        {
            if (next == tab)
                selected.TrySetResult();
        }

        tabs.OnTabSelected.Add(See);
        tab.ShowSpecialBadge();
        await Task.WhenAny(selected.Task, Frame.Clock.GameDelay(POINTER_SECONDS, Frame.Router.UntilDestroyed));
        tab.HideSpecialBadge();
        tabs.OnTabSelected.Remove(See);
        return selected.Task.IsCompleted;
    }

    private async Task PointAtBadge()
    {
        var pressed = new TaskCompletionSource();
        void Press() => pressed.TrySetResult();
        badge.OnClick.Add(Press);
        hand.Show();
        await Task.WhenAny(pressed.Task, Frame.Clock.GameDelay(POINTER_SECONDS, Frame.Router.UntilDestroyed));
        hand.Hide();
        badge.OnClick.Remove(Press);
    }

    /// <summary>Marks the badge when the coins suffice for the rest of the island. After the last island there is nothing left to build.</summary>
    private void ShowReadiness() =>
        badge.ToggleBadge(IsAvailable() && Player.GetLevel() < islands.MaxLevel && islands.IsIslandReadyForPurchase(), 1);
}
