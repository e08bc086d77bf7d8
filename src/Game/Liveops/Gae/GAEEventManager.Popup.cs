using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The opening of the bar, and the popup that explains it.</summary>
public sealed partial class GAEEventManager
{
    private const string GAE_POPUP_ID = "gae";

    /// <summary>The points in the opening animation. They don't count.</summary>
    private const int FIRST_POINTS = 6;

    /// <summary>Changes with each opening of the popup, so that reports of one opening can be matched.</summary>
    public string LastOpenedPopupId { get; private set; } = "";

    private PopUpOpenedSource popupSource = PopUpOpenedSource.Session_start_trigger;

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
