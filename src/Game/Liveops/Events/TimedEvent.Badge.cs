using System.Globalization;
using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The badge of the event, and the popup behind it.</summary>
public abstract partial class TimedEvent<T> : IIntroducesItself
{
    private const string UNLOCK_POPUP_ID = "Unlock_Popups";

    private bool isKeptLocked;

    /// <summary>Put there by <see cref="Bind"/>. An event with another way in has none.</summary>
    protected Interactable? Badge { get; set; }

    /// <summary>The player has pressed the badge, and the popup behind it comes: not by itself.</summary>
    protected bool IsPressed { get; private set; }

    /// <summary>The amount of its currency is on the badge's mark, see <see cref="MarkBadge"/>, and not in its counter.</summary>
    protected virtual bool HasMark => false;

    public bool HasSeenLiveopsPopup() => Event != null && Frame.Preferences.HasSeenFeature(LiveopsID, Event.UninqueId);

    /// <summary>Once in each run, if the server wants it.</summary>
    public virtual bool ShowEntryPopup() => Event is { TriggerEntryPopup: true } && IsAvailable() && !HasSeenLiveopsPopup();

    public virtual async Task<PopUp?> RenderEntryPopup()
    {
        PopUp? popup = await RenderPopup();
        if (popup != null && Event != null)
            Frame.Preferences.SetFeatureAsSeen(LiveopsID, Event.UninqueId);
        return popup;
    }

    /// <summary>Wherever the event's currency comes from, it flies to the counter that is seen.</summary>
    /// <param name="counter">Nothing for that of the badge.</param>
    internal void ShowCurrencyAt(Counter? counter) =>
        Frame.Router.prizeGranter.FindGrantablePrize(CurrencyItemId)?.FlyTo(counter ?? ((Sticker)Badge!).Counter!);

    /// <summary>The popup that leads into the event, filled but not opened.</summary>
    protected virtual Task<PopUp?> RenderPopup() => Task.FromResult<PopUp?>(null);

    /// <summary>
    /// Whoever presses "play" goes to the event's scene, if it's still open. What else would come now waits until the player is back.
    /// </summary>
    /// <param name="visit">Gets what holds the other popups, to let them go earlier.</param>
    protected PopUp LeadToScene(PopUp popup, SceneEvent play, Func<IDisposable, Task> visit)
    {
        bool isPlaying = false;
        IDisposable hold = Frame.Router.popUps.Hold();
        return popup.WhileOpen(play, () => isPlaying = true).OnceClosed(() => Go().Forget($"Visiting {LiveopsID}"));

        async Task Go()
        {
            using (hold)
            {
                if (isPlaying && IsAvailable())
                    await visit(hold);
            }
        }
    }

    /// <summary>The badge was pressed, and the event is open.</summary>
    protected virtual async Task Press()
    {
        IsPressed = true;
        try
        {
            if (await RenderEntryPopup() is { } popup)
                await Frame.Router.popUps.Open(popup);
        }
        finally
        {
            IsPressed = false;
        }
    }

    /// <summary>The event is open, but the player is yet to see how the padlock springs off its badge.</summary>
    public void KeepLocked()
    {
        isKeptLocked = true;
        RenderBadge();
    }

    protected async Task OpenBadge()
    {
        await Badge!.ShowUnlocking();
        isKeptLocked = false;
        Badge.Lock(false);
        RenderBadge();
    }

    /// <summary>What the badge shows.</summary>
    protected virtual Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> badge = Event!.ConvertToDictionary();
        if (CurrencyItemId != "")
            (badge["show_counter"], badge["counterAmount"]) = (!HasMark, Player.GetCurrency(CurrencyItemId));
        return badge;
    }

    /// <summary>Whenever something has changed that the badge shows.</summary>
    protected virtual void RenderBadge()
    {
        if (!isShown || Badge is not Sticker sticker)
            return;

        Dictionary<string, object?> data = DescribeBadge();
        if (isKeptLocked)
            data["isLocked"] = true;
        (sticker is TournamentBadge withBar ? withBar.Render(data, Timer, showGae: data.ContainsKey("score")) : sticker.Render(data, Timer))
            .Forget($"Showing the badge of {LiveopsID}");
    }

    /// <param name="news">So much there is to do.</param>
    protected void MarkBadge(long news) => (Badge as Sticker)?.ToggleBadge(news > 0, (int)Math.Min(news, int.MaxValue));

    protected virtual void HideBadge() => Badge?.Hide();

    private void FollowBadge()
    {
        if (Badge != null)
            Follow(Badge);
    }

    /// <summary>For events with several badges, of which one is seen.</summary>
    protected void Follow(Interactable badge)
    {
        badge.OnClick.Add(() => PressUnlessAutoPlay(Press).Forget($"Opening {LiveopsID}"));
        badge.OnLockedClick.Add(() => TellLevel().Forget($"Telling when {LiveopsID} opens"));
    }

    /// <summary>Whatever is pressed at the badge: bridges that build themselves are stopped first.</summary>
    protected async Task PressUnlessAutoPlay(Func<Task> press)
    {
        if (Frame.Router.buildButton.IsAutoPlayOn)
            Frame.AutoPlay.StopAutoPlay();
        else if (IsEventActive && !Frame.UiEvents.IsBlocked)
            await press();
    }

    /// <summary>The badge was pressed, and there is a padlock on it.</summary>
    protected virtual async Task TellLevel()
    {
        Popups popups = Frame.Router.popUps;
        if (Event is not { } locked || await popups.FindAsync(UNLOCK_POPUP_ID) is not { } popup)
            return;

        string level = locked.StartingLevelAvailable.ToString(CultureInfo.InvariantCulture);
        await popups.WithLoader(() => popup.Render(locked.DynamicImages, level, locked.UnlockPopupButtonLabel, timer: null), graceTime: 0f);
        (popup as UnlockPopup)?.Name(locked.Title);
        await popups.Open(popup);
    }

    private void CountTokens(IReadOnlyDictionary<string, long> prizes)
    {
        if (prizes.ContainsKey(CurrencyItemId))
            RenderBadge();
    }

    /// <summary>Auto-play can be stopped at any time.</summary>
    private void SetInteractable(bool isInteractable) =>
        Badge?.SetInteractable(isInteractable || Frame.Router.buildButton.IsAutoPlayOn);
}
