/*
 * Leads the player from the main board to the dice scene and back. Bind puts up the badge, Show
 * sets the views to the event's state, and RenderPopup ties the popup's play signal to Visit,
 * which repeats the scene while another board is waiting. Visit and the way back share two flags:
 * isGoldenBoardWaiting asks for another round, and isGoldenBoardShown chooses the badge's look and
 * the pictures. Bind has to run before the badge is used, since the field is null until then.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The main board's side of the picnic: baskets on pillars bring throws of the dice, the badge leads to the dice board, and prizes won there
/// are granted on the way back.
/// </summary>
public sealed partial class DiceEventsManager : BarEvent<DiceEvent>, IFeature, IVirtualCurrencyHandler, IBucketItemHandler
{
    private const string DICE_LIVEOPS = "Dice", GAE_CURRENCY_ID = Currencies.DICE_POINTS, DICE_FIRST_EXIT_GOLDEN_KEY = "DiceFirstExitGolden";
    private const string ENTRY_POPUP_ID = "diceEventEntryPopup", COMPLETE_POPUP_ID = "diceCompletePopup", GOLDEN_WAY = "transition_gold_bg";

    private static readonly string[] CollectableIds = ["dice_collectable_small", "dice_collectable_medium", "dice_collectable_large"];

    /// <summary>
    /// The berries' id serves as their picture too, until Show hands over the event's own. Visit
    /// makes them available, and only for its own duration.
    /// </summary>
    private readonly EventLocalCurrencyHandler berries = new(Currencies.DICE_BERRIES, Currencies.DICE_BERRIES);
    private readonly DiceSceneManager scene;
    private readonly ShopManager shopManager;
    private DiceBadge badge = null!;

    public DiceEventsManager(EventFrame frame, TitleData titleData, Characters characters, ShopManager shopManager) : base(frame, DICE_LIVEOPS)
    {
        this.shopManager = shopManager;
        Parts = [berries];
        scene = new DiceSceneManager(frame, this, titleData, characters);
        // Dispose removes this same handler; the two lines have to stay a pair, or a disposed
        // manager would still report throws.
        frame.Prizes.OnVcPrizesClaimed += ReportThrows;
    }

    public IReadOnlyList<object> Parts { get; }
    public override string CurrencyItemId => DiceEvent.CURRENCY_ID;
    public override string[] BucketItemIds => CollectableIds;

    /// <summary>The event's pictures. On the way to the golden board, the picture for that way comes first; otherwise it is left out.</summary>
    internal List<Dictionary<string, object?>> SceneImages => isGoldenBoardShown
        ? [.. Event!.DynamicImages.Where(image => image.GetValueOrDefault("id") is GOLDEN_WAY), .. Event.DynamicImages]
        : [.. Event!.DynamicImages.Where(image => image.GetValueOrDefault("id") is not GOLDEN_WAY)];

    /// <summary>The player is at the picnic, or on the way there.</summary>
    public bool IsInScene => scene.IsRunning;

    protected override string JoinedKey => "DiceJoined";
    protected override string PointsId => GAE_CURRENCY_ID;
    /// <summary>
    /// The waiting flag covers the gap between two boards, when the first scene has ended and the
    /// next one hasn't started.
    /// </summary>
    protected override bool IsBusy => scene.IsRunning || isGoldenBoardWaiting;
    protected override bool HasMark => true;

    /// <summary>
    /// Completing the event ends its availability even while time is left, so Press needs its own
    /// branch for a completed event.
    /// </summary>
    public override bool IsAvailable() => base.IsAvailable() && !Event!.IsCompleted;

    public override bool ShowEntryPopup() =>
        Event is { } run && (run.IsGoldenBoard ? run.Config.trigger_golden_entry_popup : run.TriggerEntryPopup)
        && IsAvailable() && !HasSeenLiveopsPopup();

    public override void Dispose()
    {
        base.Dispose();
        Frame.Prizes.OnVcPrizesClaimed -= ReportThrows;
    }

    protected override void Bind(Router router)
    {
        // Both fields hold the same badge: Badge is the one the base class knows, and badge gives
        // access to DiceBadge members such as ShowBoard.
        Badge = badge = router.Put(Place.Left1, "diceBadge", new DiceBadgeLayout());
        router.prizeGranter.Add(CurrencyItemId, "diceThrows", CurrencyItemId, badge.Counter!);
        router.transitions.transitionCanvasContainer.AddClouds(CurrencyItemId, scene.SceneId);

        // This applies below the event's first level, too.
        if (Event != null)
            SendLoginStatus();
    }

    protected override void Show()
    {
        base.Show();
        // Starting from the event's state keeps the transition for a change that happens later. A
        // player who loads on the golden board gets true here, so NeedGoldenBoardTransition is
        // false; one who loads on the first board gets false, and completing it makes the
        // transition due.
        isGoldenBoardShown = Event!.IsGoldenBoard;
        FollowBar(Bar!);
        berries.SetImages(Event.DynamicImages);
        SendLoginStatus();
    }

    protected override void Open(bool isFirstTime)
    {
        // The store was read before the event had started, and may sell throws now.
        shopManager.UpdateStoreItems(updateBadge: false).Forget("Reloading the store at the start of the picnic");
        if (isFirstTime)
        {
            // GetSceneQuitEvent reads this 1 on the first ordinary return from the golden board,
            // reports FirstReturnFromGoldenDice and sets it to 0; later returns give
            // BackFromGoldenDice.
            Frame.Preferences.SetInt(DICE_FIRST_EXIT_GOLDEN_KEY, 1);
            SendJoined();
        }
    }

    protected override void RenderBadge()
    {
        if (Badge == null || Event == null)
            return;

        // Uses the shown board and not Event.IsGoldenBoard, so that the badge doesn't turn golden
        // before the transition has been played.
        badge.ShowBoard(isGoldenBoardShown);
        base.RenderBadge();
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> view = base.DescribeBadge();
        view["isComplete"] = Event!.IsCompleted;
        return view;
    }

    protected override Task Prepare(string source, int points)
    {
        ReportBaskets(points);
        return Task.CompletedTask;
    }

    protected override async Task Press()
    {
        if (Event!.IsCompleted)
            await Frame.Router.popUps.Open(COMPLETE_POPUP_ID);
        else
            await base.Press();
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popups = Frame.Router.popUps;
        // The event is checked last, after the wait for the popup, because it may have gone in the
        // meantime.
        if (Bar is not { } bar || await popups.FindAsync(ENTRY_POPUP_ID) is not DiceEventEntryPopup popup || Event == null)
            return null;

        (DiceConfig config, bool isGolden) = (Event.Config, Event.IsGoldenBoard);
        bar.SetPopupGaeBar(popup.GaeBar);
        // The close button shows only if the player pressed the badge and the current board's
        // setting doesn't hide it. The golden board passes null for the grand prize.
        var view = new EntryPopupViewModel
        {
            gaeData = bar.FillGaeDataForGaeBar(),
            hideCloseButton = !IsPressed || (isGolden ? config.hide_golden_close_button : config.hide_close_button),
            showProgressBar = isGolden ? config.golden_entry_popup_show_progress_bar : config.entry_popup_show_progress_bar,
            grandPrizes = !isGolden && config.entry_popup_show_grand_prize ? scene.DescribePrize(Event.GrandPrize) : null,
        };
        await popups.TryWithLoader(() => popup.Render(Event!.GaeBase.Score, Timer, view, isGolden));

        return LeadToScene(popup, popup.OnPlayPopup, _ => Visit());
    }

    private async Task Visit()
    {
        berries.SetAvailable(true);

        // Nothing may come between the first board and the golden one.
        Frame.UiEvents.AddBlocker(this);
        try
        {
            // Completing the first board with throws left gives two rounds: closing the unlock
            // popup sets the flag, and the loop visits again. Without throws, and with the event
            // over, CanPlayOn is false and the loop ends after one.
            do
            {
                // Has to be cleared before the visit, not after it, because the flag read below is
                // set on the way back. Left uncleared, it would repeat the visit without end.
                isGoldenBoardWaiting = false;
                await scene.Visit();
                RenderBadge();
            }
            while (isGoldenBoardWaiting);
        }
        finally
        {
            // Runs after a failed visit too; otherwise the blocker would stay and the berries
            // would remain available outside the scene.
            Frame.UiEvents.RemoveBlocker(this);
            berries.SetAvailable(false);
            RenderBadge();
        }
    }
}
