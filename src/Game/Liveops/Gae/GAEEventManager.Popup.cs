using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>How the bar opens, and the popup that tells what it is about.</summary>
public sealed partial class GAEEventManager
{
    private const string GAE_POPUP_ID = "gae";

    /// <summary>Only to be seen: they don't count.</summary>
    private const int FIRST_POINTS = 6;

    /// <summary>With the present opening, so that reports of it belong together.</summary>
    public string LastOpenedPopupId { get; private set; } = "";

    private PopUpOpenedSource popupSource = PopUpOpenedSource.Session_start_trigger;

    public enum PopUpOpenedSource { Gae_bar_clicked, Session_start_trigger, Unlock_bar, None }

    public enum PopupClosedAction { Play_button, x_button, None }

    /// <summary>The player has come to its level, and hasn't seen yet how it opens.</summary>
    public bool IsGaeUnlockedAtCurrentLevel() => IsAvailable() && !WasUnlockedInView();

    /// <summary>In each new run, and only once.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    /// <summary>
    /// The padlock springs open, and some first points show the way that all will take. Who has seen that needs no popup on top of it.
    /// </summary>
    public async Task Unlock()
    {
        Gae opened = Event!;
        Frame.Preferences.SetInt(GAE_UNLOCKED_KEY, 1);
        Frame.Preferences.SetFeatureAsSeen(LiveopsID, opened.UninqueId);
        await view.ShowUnlocking();
        await OpenGaeBar();
        Frame.Router.Shout(opened.Title, Weight.Great);
        await Frame.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { [GAE_CURRENCY] = FIRST_POINTS }, Frame.Bars.FindPlayer(view));
        await view.BigJoy();
    }

    public Task<PopUp?> RenderIntroPopup() => RenderEntryPopup();

    protected override async Task Press()
    {
        popupSource = PopUpOpenedSource.Gae_bar_clicked;
        await base.Press();
        popupSource = PopUpOpenedSource.Session_start_trigger;
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        GaePopup? popup = await RenderBarPopup(GAE_POPUP_ID);
        if (popup != null)
            ReportPopup(popup, popupSource);
        return popup;
    }

    protected override async Task TellLevel()
    {
        SendEvent(ANALYTICS_LOCKED_GAE_BADGE_CLICKED);
        await base.TellLevel();
    }

    private void ReportPopup(GaePopup popup, PopUpOpenedSource source)
    {
        LastOpenedPopupId = $"{popup.id}_{Frame.Clock.Provider.GetUtcNow().ToUnixTimeMilliseconds()}";
        (string, object?)[] opening = [("source", source), ("popup_id", LastOpenedPopupId)];
        SendEvent(ANALYTICS_GAE_POPUP_OPENED, details: opening);
        popup.WhileOpen(popup.OnExitPopup, () => Close(PopupClosedAction.x_button))
            .WhileOpen(popup.OnPlayPopup, () => Close(PopupClosedAction.Play_button));

        void Close(PopupClosedAction action) => SendEvent(ANALYTICS_GAE_POPUP_CLOSED, details: [.. opening, ("action_taken", action)]);
    }
}
