using System.Globalization;
using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The badge of the event, and the popup behind it.</summary>
public abstract partial class TimedEvent<T> : IIntroducesItself
{
    private const string UNLOCK_POPUP_ID = "Unlock_Popups";

    private bool isKeptLocked;
    private int visits;

    /// <summary>Set by <see cref="Bind"/>; null for an event that is entered in another way.</summary>
    protected Interactable? Badge { get; set; }

    /// <summary>The popup behind the badge opens because the player has pressed the badge, and not by itself.</summary>
    protected bool IsPressed { get; private set; }

    /// <summary>True if the badge shows the amount of the event's currency on its mark, and not in its counter.</summary>
    protected virtual bool HasMark => false;

    /// <summary>The number on the badge's mark, which 0 hides.</summary>
    protected virtual long News => IsAvailable() ? Player.GetCurrency(CurrencyItemId) : 0;

    public bool HasSeenLiveopsPopup() => Event != null && Frame.Preferences.HasSeenFeature(LiveopsID, Event.UninqueId);

    /// <summary>True once in each run, if the server asks for an entry popup.</summary>
    public virtual bool ShowEntryPopup() => Event is { TriggerEntryPopup: true } && IsAvailable() && !HasSeenLiveopsPopup();

    public virtual async Task<PopUp?> RenderEntryPopup()
    {
        PopUp? popup = await RenderPopup();
        if (popup == null || Event == null)
            return popup;

        if (popup is GaePopup entry)
        {
            entry.Name(Event.Title);
            entry.source?.Text = Event.SourceOfTools;
        }

        Frame.Preferences.SetFeatureAsSeen(LiveopsID, Event.UninqueId);
        return popup;
    }

    /// <summary>Lets the event's currency fly to that counter, wherever it comes from.</summary>
    /// <param name="counter">Null for the badge's own.</param>
    internal void ShowCurrencyAt(Counter? counter)
    {
        counter?.OnStart.Add(() => Correct(counter));
        Frame.Router.prizeGranter.FindGrantablePrize(CurrencyItemId)?.FlyTo(counter ?? ((Sticker)Badge!).Counter!);
    }

    /// <summary>The popup that leads into the event, filled but not opened.</summary>
    protected virtual Task<PopUp?> RenderPopup() => Task.FromResult<PopUp?>(null);

    /// <summary>
    /// The "play" button leads to the event's scene, if that is still open. Other popups wait until the player is back on the board.
    /// </summary>
    /// <param name="visit">Gets the hold on the other popups, and may dispose it early.</param>
    protected PopUp LeadToScene(PopUp popup, SceneEvent play, Func<IDisposable, Task> visit)
    {
        bool isPlaying = false;
        IDisposable hold = Frame.Router.popUps.Hold();
        return popup.WhileOpen(play, () => isPlaying = true).OnceClosed(() => Go().Forget($"Visiting {LiveopsID}"));

        async Task Go()
        {
            using (hold)
            {
                // A popup that has waited behind another event's may open on the way to that one's scene.
                if (isPlaying && IsAvailable() && Frame.Router.transitions.IsGameSceneActive())
                    await visit(hold);
            }
        }
    }

    /// <summary>Keeps the run from ending during a visit, and until its prizes have arrived.</summary>
    protected async Task Stay(Func<Task> visit)
    {
        visits++;
        try
        {
            await visit();
        }
        finally
        {
            visits--;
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

    /// <summary>Keeps the padlock on the badge of an open event until the player sees it spring off.</summary>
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

    protected virtual Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> badge = Event!.ConvertToDictionary();
        if (CurrencyItemId != "")
            (badge["show_counter"], badge["counterAmount"]) = (!HasMark, Player.GetCurrency(CurrencyItemId));
        return badge;
    }

    /// <summary>Call this whenever something that the badge shows has changed.</summary>
    protected virtual void RenderBadge()
    {
        if (!isShown || Badge is not Sticker sticker)
            return;

        Dictionary<string, object?> data = DescribeBadge();
        if (isKeptLocked)
            data["isLocked"] = true;
        (sticker is TournamentBadge withBar ? withBar.Render(data, Timer, showGae: data.ContainsKey("score")) : sticker.Render(data, Timer))
            .Forget($"Showing the badge of {LiveopsID}");
        if (HasMark && News is var news)
            sticker.ToggleBadge(news > 0, (int)Math.Min(news, int.MaxValue));
    }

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
        badge.OnLockedClick.Add(() => PressUnlessAutoPlay(TellLevel).Forget($"Telling when {LiveopsID} opens"));
    }

    /// <summary>Runs the badge's action, unless auto-play is on: then the press only stops auto-play.</summary>
    protected async Task PressUnlessAutoPlay(Func<Task> press)
    {
        if (Frame.Router.buildButton.IsAutoPlayOn)
            Frame.AutoPlay.StopAutoPlay();
        else if (IsEventActive && !Frame.UiEvents.IsBlocked)
            await press();
    }

    /// <summary>Tells the player who presses a padlocked badge which level opens the event.</summary>
    protected virtual async Task TellLevel()
    {
        Popups popups = Frame.Router.popUps;
        if (Event is not { } locked || await popups.FindAsync(UNLOCK_POPUP_ID) is not { } popup)
            return;

        string level = locked.StartingLevelAvailable.ToString(CultureInfo.InvariantCulture);
        await popups.TryWithLoader(() => popup.Render(locked.DynamicImages, level, locked.UnlockPopupButtonLabel, timer: null));
        (popup as UnlockPopup)?.Name(locked.Title);
        await popups.Open(popup);
    }

    private void CountTokens(IReadOnlyDictionary<string, long> prizes)
    {
        if (prizes.ContainsKey(CurrencyItemId))
            RenderBadge();
    }

    /// <summary>The badge is up to date when the player comes back from the event's scene, while the prizes are still flying.</summary>
    private void CountSpentTokens(string code, long change)
    {
        if (change < 0 && code == CurrencyItemId)
            RenderBadge();
    }

    /// <summary>
    /// The player may use tools that are still flying to the counter. It then shows at once what is left, and doesn't count these again.
    /// One that shows less waits for those that are still to come.
    /// </summary>
    private void Correct(Counter counter)
    {
        long left = Player.GetCurrency(CurrencyItemId);
        if (counter.Value < 0 || counter.Value > left)
            counter.SetValue(left, 0);
    }

    /// <summary>Keeps the badge pressable during auto-play, so that a press can stop it.</summary>
    private void SetInteractable(bool isInteractable) =>
        Badge?.SetInteractable(isInteractable || Frame.Router.buildButton.IsAutoPlayOn);
}
