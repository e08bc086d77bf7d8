using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// The lotus river as the main board sees it: treasures on pillars bring spins, the badge leads to the river, and after each phase comes the
/// next one.
/// </summary>
public sealed partial class TrailEventsManager : WheelEvent<Trail>, IFeature
{
    private const string TRAIL_LIVEOPS = "Trail", NAME = "trail", GAE_CURRENCY_ID = Currencies.TRAIL_POINTS;
    private const string ENTRY_POPUP_ID = "trailEntryPopup", COMPLETE_POPUP_ID = "trailCompletePopup";

    private readonly TrailSceneManager scene;

    public TrailEventsManager(EventFrame frame, TitleData titleData, Characters characters) : base(frame, TRAIL_LIVEOPS, NAME) =>
        scene = new TrailSceneManager(frame, this, titleData, characters);

    public override string CurrencyItemId => Trail.CURRENCY_ID;

    /// <summary>The player is at the river, or on the way there.</summary>
    public bool InTrailScene => scene.IsRunning;

    protected override string JoinedKey => "TrailJoined";
    protected override string SceneId => scene.SceneId;
    protected override string PointsId => GAE_CURRENCY_ID;

    /// <summary>False after the last phase, when there is nothing left to spin for.</summary>
    public override bool IsAvailable() => base.IsAvailable() && !(Event!.IsCompleted && Event.IsLastPhase());

    protected override void Bind(Router router)
    {
        base.Bind(router);

        // The login is reported below the event's first level, too.
        if (IsEventActive)
            ReportLogin();
    }

    protected override void Show()
    {
        base.Show();
        ReportLogin();
    }

    protected override async Task Press()
    {
        if (Event is { IsCompleted: true })
        {
            // The next phase couldn't be fetched when this one was completed.
            if (!Event.IsLastPhase())
            {
                await CompletePhase();
                return;
            }

            Send("trail_complete_popup_opened");
            await Frame.Router.popUps.Open(COMPLETE_POPUP_ID);
            return;
        }

        await base.Press();
    }

    protected override async Task TellLevel()
    {
        await base.TellLevel();
        Send("trail_locked_popup_opened");
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popups = Frame.Router.popUps;
        if (Bar is not { } bar || await popups.FindAsync(ENTRY_POPUP_ID) is not GaePopup popup || Event is not { } run)
            return null;

        SendWithBar("trail_popup_opened", ("source", IsPressed ? "badge_clicked" : "auto"));
        bar.SetPopupGaeBar(popup.GaeBar);
        TrailConfig config = run.Config;
        var view = new EntryPopupViewModel
        {
            gaeData = bar.FillGaeDataForGaeBar(),
            hideCloseButton = config.hide_close_button,
            showProgressBar = config.entry_popup_show_progress_bar,
            grandPrizes = config.entry_popup_show_grand_prize ? scene.GetGrandPrize() : null,
            consecutiveEventViewData = new(
                run.IsConsecutive, run.ChainIndex, run.ChainTotal, config.entry_popup_show_chain_index,
                config.entry_popup_show_grand_prize_chain_index),
        };
        await popups.TryWithLoader(() => popup.Render(run.GaeBase.Score, Timer, view));

        popup.OnceClosed(() => Send("trail_popup_closed"));
        return LeadToScene(popup, popup.OnPlayPopup, hold => Stay(async () =>
        {
            await scene.Visit();
            RenderBadge();
            await FollowVisit(hold);
        }));
    }

    /// <summary>Fetches the next phase after a visit that completed one, and shows its invitation.</summary>
    private async Task FollowVisit(IDisposable hold)
    {
        Trail run = Event!;
        if (!run.IsCompleted || run.IsLastPhase())
        {
            Tell(new Moment(run.IsCompleted ? EventType.CompleteTrail : EventType.BackFromTrail, EventId: LiveopsID));
            return;
        }

        // The popups that were held for the visit stay held until the next phase is announced, unless another popup is triggered first.
        Popups popups = Frame.Router.popUps;
        popups.OnTriggerPopup += GiveWay;
        try
        {
            await CompletePhase();
            await popups.WaitForChain(EventType.EventPhaseCompleted);
        }
        finally
        {
            popups.OnTriggerPopup -= GiveWay;
        }

        void GiveWay(PopUp popup, EventType moment)
        {
            if (moment == EventType.EventPhaseCompleted && popup.id != ENTRY_POPUP_ID)
                hold.Dispose();
        }
    }
}
