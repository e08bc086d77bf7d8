using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The opening of the bar, and the popup that explains it.</summary>
public sealed partial class GAEEventManager
{
    private const string GAE_POPUP_ID = "gae", SOURCES_POPUP_ID = "gaeInfo";

    /// <summary>The points in the opening animation. They don't count.</summary>
    private const int FIRST_POINTS = 6;

    /// <summary>Changes with each opening of the popup, so that reports of one opening can be matched.</summary>
    public string LastOpenedPopupId { get; private set; } = "";

    private bool isOfUnlockBar;

    public enum PopUpOpenedSource { Gae_bar_clicked, Session_start_trigger, Unlock_bar, None }

    public enum PopupClosedAction { Play_button, x_button, None }

    /// <summary>The player has reached the bar's level, but hasn't seen the opening yet.</summary>
    public bool IsGaeUnlockedAtCurrentLevel() => IsAvailable() && !WasUnlockedInView();

    /// <summary>True once in each new run.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    /// <summary>Plays the opening: the padlock springs open, and some first points show how points arrive. The entry popup follows.</summary>
    public async Task Unlock()
    {
        Gae opened = Event!;
        Frame.Preferences.SetInt(GAE_UNLOCKED_KEY, 1);
        await view.ShowUnlocking();
        await OpenGaeBar();
        Frame.Router.Shout(opened.Title, Weight.Great);
        await Frame.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { [GAE_CURRENCY] = FIRST_POINTS }, Frame.Bars.FindPlayer(view));
        await view.BigJoy();
    }

    /// <summary>By itself, the popup only comes between two turns: the player may have gone on playing during the opening.</summary>
    public override async Task<PopUp?> RenderEntryPopup()
    {
        if (!IsPressed)
            await WaitForBoard();
        return await base.RenderEntryPopup();
    }

    public async Task<PopUp?> RenderIntroPopup()
    {
        isOfUnlockBar = true;
        try
        {
            return await RenderEntryPopup();
        }
        finally
        {
            isOfUnlockBar = false;
        }
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        GaePopup? popup = await RenderBarPopup(GAE_POPUP_ID);
        if (popup == null)
            return null;

        ReportPopup(popup);
        return popup.WhileOpen(popup.info!.OnClick, () => ShowSources().Forget("Listing what brings points"));
    }

    private async Task ShowSources()
    {
        Popups popups = Frame.Router.popUps;
        if (Bar is not { } bar || await popups.FindAsync(SOURCES_POPUP_ID) is not GaePopup popup)
            return;

        popup.Name(Event!.Title);
        await popups.TryWithLoader(() => popup.Render(Event.GaeBase.Score, Timer, new EntryPopupViewModel { gaeData = bar.FillGaeDataForGaeBar() }));
        await popups.Open(popup);
    }

    protected override async Task TellLevel()
    {
        SendEvent(ANALYTICS_LOCKED_GAE_BADGE_CLICKED);
        await base.TellLevel();
    }

    private void ReportPopup(GaePopup popup)
    {
        LastOpenedPopupId = $"{popup.id}_{Frame.Clock.Provider.GetUtcNow().ToUnixTimeMilliseconds()}";
        PopUpOpenedSource source = IsPressed ? PopUpOpenedSource.Gae_bar_clicked : PopUpOpenedSource.Session_start_trigger;
        SendEvent(ANALYTICS_GAE_POPUP_OPENED,
            details: [("source", isOfUnlockBar ? PopUpOpenedSource.Unlock_bar : source), ("popup_id", LastOpenedPopupId)]);
        popup.WhileOpen(popup.OnExitPopup, () => Close(PopupClosedAction.x_button))
            .WhileOpen(popup.OnPlayPopup, () => Close(PopupClosedAction.Play_button));

        void Close(PopupClosedAction action) =>
            SendEvent(ANALYTICS_GAE_POPUP_CLOSED, details: [("source", source), ("popup_id", LastOpenedPopupId), ("action_taken", action)]);
    }
}
