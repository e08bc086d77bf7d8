/*
 * Shows the sets of a chase and turns the chase's data into events that the layout answers with
 * looks. RenderSets draws the sets, then raises one event for the progress and one for the mode,
 * and sets the timer. A mode that is chosen while the holder can't be seen is kept in delayedEvent
 * until Enabled raises it. The Play methods run the animated changes between modes: they raise an
 * event and wait for a set time, so that a caller can await them one after another.
 */
using System.Collections;
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The sets of a chase, with the time left and their prizes.</summary>
public sealed class MidChaseSetsHolder : BaseSetsHolder, IShowsPictures
{
    private const string TIMER_END_LABEL = "Ended";

    [SceneData] internal Button infoButton = null!;
    [SceneData] internal Timer timer = null!;
    [SceneData] internal Label timerText = null!, lockedText = null!;

    /// <summary>{0} is the level.</summary>
    [SceneData] internal string lockedTextFormat = "Island {0}";
    /// <summary>
    /// Seconds to wait after the matching event. They don't set the length of the layout's
    /// animations, so they have to be long enough for them: the arrival takes 0.5 seconds of the 1
    /// that is waited.
    /// </summary>
    [SceneData] internal float activatingDuration = 1f, unlockingDuration = 1f, pointingHandDuration = 4f, completeDuration = 1.5f;
    [SceneData] internal float afterActivatingDuration = 1f, beforeCompleteDuration = 1f, infoDuration = 3f;

    /// <summary>The player has no card yet; some cards; or all, but the album's prize hasn't been raised yet.</summary>
    public readonly SceneEvent OnNoProgress = new(), OnHasProgress = new(), OnUnclaimedProgress = new();
    /// <summary>
    /// DisabledMode and LockedMode are raised at once, whereas the other three go through
    /// RaiseWhenSeen when they come from RenderSets.
    /// </summary>
    public readonly SceneEvent DisabledMode = new(), LockedMode = new(), ActiveMode = new(), PassiveMode = new(), CompleteMode = new();
    public readonly SceneEvent Activating = new(), Unlocking = new(), Completing = new();
    public readonly SceneEvent PointingHandActivating = new(), PointingHandDeactivating = new(), OnInfoShow = new(), OnInfoHide = new();

    /// <summary>Raised when the holder is next shown.</summary>
    private SceneEvent? delayedEvent;

    public Action? OnInfoClickedAction { get; set; }

    public override void Created()
    {
        base.Created();
        infoButton.OnClick.Add(() => ShowInfo().Forget("Explaining a chase"));
    }

    public override void Enabled()
    {
        base.Enabled();
        infoButton.IsInteractable = true;
        // Cleared after it is raised, so that a mode isn't repeated each time the holder is shown.
        delayedEvent?.Raise();
        delayedEvent = null;
    }

    public override void Disabled()
    {
        base.Disabled();
        // Otherwise the explanation could still be open when the holder is next shown.
        OnInfoHide.Raise();
    }

    public List<Task> RenderSets(
        IReadOnlyList<IReadOnlyDictionary<string, object?>> setValues, IDictionary? dynamicImagesData,
        Action<string> onClickOfSetItem, CollectionPageMidChaseData? midChaseData)
    {
        // Without a chase or sets there is nothing to load, so the caller gets an empty list that
        // it can await like any other.
        if (midChaseData == null || setValues.Count == 0)
        {
            DisabledMode.Raise();
            this.Hide();
            return [];
        }

        // Comes before the mode is chosen, because RaiseWhenSeen checks whether the holder is
        // active. For a chase that isn't visible, DisabledMode hides it again.
        this.Show();
        List<Task> drawing = RenderSets(setValues, dynamicImagesData, onClickOfSetItem);
        drawing.Add(this.ShowPictures(midChaseData.DynamicImages));

        (CollectedCards == 0 ? OnNoProgress
            : midChaseData is { IsComplete: true, IsPrizeClaimed: false } ? OnUnclaimedProgress : OnHasProgress).Raise();
        // Has to follow the progress event: the layout notes there whether all cards are found,
        // and reads that when ActiveMode is raised.
        HandleModeState(midChaseData);
        SetTimer(midChaseData.EndDate, midChaseData.IsProgressAllowed);
        lockedText.Text = string.Format(CultureInfo.InvariantCulture, lockedTextFormat, midChaseData.LevelAvailable);
        return drawing;
    }

    /// <summary>
    /// Takes about 2 seconds with the default durations: 1 for the arrival, then 1 more in
    /// ActiveMode before the task completes.
    /// </summary>
    public async Task PlayActivating()
    {
        ComeAlive();
        await Play(Activating, activatingDuration);
        await Play(ActiveMode, afterActivatingDuration);
    }

    /// <summary>
    /// Unlike PlayActivating, this completes as soon as ActiveMode is raised.
    /// </summary>
    public async Task PlayUnlocking()
    {
        ComeAlive();
        await Play(Unlocking, unlockingDuration);
        ActiveMode.Raise();
    }

    /// <summary>
    /// Waits 1 second, celebrates for 1.5, and only then changes to CompleteMode, which puts up the
    /// final text and badge.
    /// </summary>
    public async Task PlayCompleting()
    {
        await Clock.GameDelay(beforeCompleteDuration, UntilDestroyed);
        await Play(Completing, completeDuration);
        CompleteMode.Raise();
    }

    /// <summary>Shows the hand until the player presses the button, or until <see cref="pointingHandDuration"/> is over.</summary>
    public async Task PlayPointingHand()
    {
        var pressed = new TaskCompletionSource();
        // TrySetResult, because the button may be pressed again before Press is removed, and
        // SetResult would throw then.
        void Press() => pressed.TrySetResult();
        infoButton.OnClick.Add(Press);
        PointingHandActivating.Raise();
        try
        {
            await Task.WhenAny(pressed.Task, Clock.GameDelay(pointingHandDuration, UntilDestroyed));
        }
        finally
        {
            // Done in the finally block, so that handlers don't pile up on the button and the hand
            // doesn't stay, however the wait ends.
            infoButton.OnClick.Remove(Press);
            PointingHandDeactivating.Raise();
        }
    }

    private void ComeAlive()
    {
        this.Show();
        SetInteractable(true);
    }

    private Task Play(SceneEvent motion, float seconds)
    {
        motion.Raise();
        return Clock.GameDelay(seconds, UntilDestroyed);
    }

    /// <summary>
    /// The first case that fits wins: invisible, locked, then complete with the prize raised, then
    /// incomplete with no more cards to win. Anything else is active, so a complete chase whose
    /// prize isn't raised yet stays in ActiveMode even when its progress has ended.
    /// </summary>
    private void HandleModeState(CollectionPageMidChaseData data)
    {
        if (!data.IsVisible)
            DisabledMode.Raise();
        else if (data.IsLocked)
            LockedMode.Raise();
        else
            RaiseWhenSeen(
                data is { IsComplete: true, IsPrizeClaimed: true } ? CompleteMode
                : data is { IsComplete: false, IsProgressAllowed: false } ? PassiveMode : ActiveMode);
    }

    /// <summary>
    /// Only the latest mode is kept: a second call before the holder is seen replaces the first.
    /// </summary>
    private void RaiseWhenSeen(SceneEvent mode)
    {
        if (SceneObject.IsActiveInScene)
            mode.Raise();
        else
            delayedEvent = mode;
    }

    private void SetTimer(DateTime endDate, bool isProgressAllowed)
    {
        // RenderSets can run many times on the same timer, so the old handlers go first. Otherwise
        // each tick would be handled more than once.
        timer.OnTick -= ShowTime;
        timer.OnTimerFinish.Remove(EndTime);
        if (!isProgressAllowed)
        {
            ShowTime(TIMER_END_LABEL);
            return;
        }

        // Subscribed before the timer starts, so that no tick is missed.
        timer.OnTick += ShowTime;
        timer.OnTimerFinish.Add(EndTime);
        timer.StartTimer(endDate);
    }

    private void ShowTime(string time) => timerText.Text = time;

    private void EndTime()
    {
        // Unsubscribes first, so that no later tick writes over the end label.
        timer.OnTick -= ShowTime;
        timer.OnTimerFinish.Remove(EndTime);
        ShowTime(TIMER_END_LABEL);
    }

    /// <summary>Shows the explanation until the next press, wherever that is.</summary>
    private async Task ShowInfo()
    {
        // Stays off until the explanation is closed and the pointer is released, so a second one
        // can't run beside it.
        infoButton.IsInteractable = false;
        OnInfoClickedAction?.Invoke();
        OnInfoShow.Raise();
        // The explanation also closes by itself after infoDuration. The loop waits for a frame
        // before its first check, so that the input of the frame that opened it doesn't count.
        double end = Clock.GameTime + infoDuration;
        do
            await Clock.NextFrame(UntilDestroyed);
        while (Clock.GameTime < end && !Host.Input.PointerWentDown);

        OnInfoHide.Raise();

        // Wait for the end of the press: if it is on the button itself, that would open the explanation again.
        await Clock.WaitWhile(() => Host.Input.Pointer.IsDown, UntilDestroyed);
        infoButton.IsInteractable = true;
    }
}
