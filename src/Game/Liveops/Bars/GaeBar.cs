/*
 * Draws an event's bar and plays its changes: filling, the booster, the extra reward and the
 * remaining time. The public Render reads the event's values from a dictionary, draws pictures and
 * bar together, reveals a hidden bar, and then follows the timer. Later calls such as FillToStop
 * and ActivateBooster build on what it has drawn. Most steps are a scene event followed by a delay
 * from the scene data, so that an animation can play before the next step. The stop reached last
 * is remembered as the place from which prizes fly.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// The bar of an event: the points of the current mission, the prizes on its way and at its end, and the time that is left.
/// <see cref="Tarnhold.GaeBarHandler"/> sets its values.
/// </summary>
public sealed class GaeBar : PrizeBar, IShowsPictures
{
    /// <summary>
    /// {0} is the colour and {1} the time, as UpdateTime fills them in.
    /// </summary>
    private const string timerString = "<color={0}>{1}</color>";

    /// <summary>The longest time to wait for a full bar. Filling takes less, unless it is interrupted.</summary>
    private const float MOST_SECONDS_TO_FILL = 2f;

    /// <summary>The label's parent is hidden until there is an amount to show.</summary>
    [SceneData] internal Label? amountGivenText;
    [SceneData] internal Label? timeText;

    /// <summary>A format with {0} for the level.</summary>
    [SceneData] internal Label? unlockText;
    /// <summary>
    /// Replaced by Render when the event's data has the key, even with null, which becomes an empty
    /// string and turns the colour tag off.
    /// </summary>
    [SceneData] internal string timerTextColor = "#FFFFFF";

    /// <summary>Prizes fly from the bar to the popup that shows them.</summary>
    [SceneData] internal bool showPrizeEffectFromBar;
    [SceneData] internal SceneObject? GameBooster;
    [SceneData] internal Timer? GameBoosterTimer;
    [SceneData] internal Button? BoosterInfoButton;
    [SceneData] internal GaeExtraRewardPanel? extraRewardPanel;
    /// <summary>
    /// Seconds that Render waits: the first before a delayed drawing goes on, the second between
    /// showing a hidden bar and raising OnEnter.
    /// </summary>
    [SceneData] internal float timeUntilNewAnimation = 1f, timeUntilBarActive = 0.6f;
    [SceneData] internal float beforeReloadDelay, activateBoosterDelay, deactivateBoosterDelay;
    [SceneData] internal float beforeShowExtraRewardDelay, afterShowExtraRewardDelay;

    public readonly SceneEvent OnEnter = new(), OnReload = new(), OnExit = new();
    public readonly SceneEvent OnActivateBooster = new(), OnDeactivateBooster = new(), OnAddingBooster = new();

    /// <summary>
    /// Null until a stop is reached, and also when no milestone has the reached goal; LastStop then
    /// falls back to the bar itself.
    /// </summary>
    private Transform? lastStop;

    public event Action? OnOpenBoosterPopup, OnBoosterTimerEnded;

    public bool ShowPrizeEffectFromBar => showPrizeEffectFromBar;

    /// <summary>The stop whose prize was reached last; the bar itself before the first one.</summary>
    internal Transform LastStop => lastStop ?? Transform;

    public override void Created()
    {
        base.Created();
        OnBarFull.Add(() => lastStop = prize?.Transform);
        // The event tells only the goal, so the milestone is looked up by it to get the holder of
        // its prize.
        OnMilestoneEnterd.Add(goal => lastStop = milestones.Find(milestone => milestone.Goal == goal)?.milestonePrizeHolder.Transform);
        BoosterInfoButton?.OnClick.Add(OpenBoosterPopup);
        GameBoosterTimer?.OnTimerFinish.Add(BoosterTimerEnded);
    }

    /// <summary>Ends when the bar is drawn.</summary>
    /// <param name="gaeData">See <see cref="Tarnhold.GaeBarHandler.FillGaeDataForGaeBar"/>.</param>
    /// <param name="timer">The event's timer, whose time the bar shows while it runs.</param>
    public async Task Render(
        IReadOnlyDictionary<string, object?> gaeData, long amount, Timer? timer, bool isReloaded, bool isWithDelay, bool isLock)
    {
        // Ticks are detached before the first await, so that this timer doesn't write a time while
        // the bar is being drawn. They come back below only if the timer is active.
        timer?.OnTick -= UpdateTime;
        if (gaeData.TryGetValue("timerTextColor", out object? color))
            timerTextColor = color as string ?? "";
        // The label's own text is the format, and the result replaces it: "Level {0}" becomes
        // "Level 5" for level 5. A missing level leaves the text alone.
        if (unlockText.Exists() && gaeData.GetValueOrDefault("startingLevelAvailable") is int level)
            unlockText.Text = string.Format(CultureInfo.InvariantCulture, unlockText.Text, level);

        // Both must be finished before a hidden bar is shown, or the player would see it half
        // drawn.
        await Task.WhenAll(LoadDynamicImages(gaeData), RenderBaseBar(gaeData, amount, isLock));
        if (isWithDelay)
            await Clock.Delay(timeUntilNewAnimation, UntilDestroyed);

        // Only a hidden bar makes an entrance; one that is already visible skips the wait and
        // OnEnter.
        if (!SceneObject.IsActive)
        {
            this.Show();
            await Clock.Delay(timeUntilBarActive, UntilDestroyed);
            OnEnter.Raise();
        }

        if (timer is { active: true })
        {
            timeText?.SceneObject.Get<HurryLook>()?.followed = timer;
            // Another Render may have subscribed during the awaits above. Removing first keeps a
            // single subscription, so each tick updates the label once.
            timer.OnTick -= UpdateTime;
            timer.OnTick += UpdateTime;
        }

        if (isReloaded)
        {
            await Clock.Delay(beforeReloadDelay, UntilDestroyed);
            Reload();
        }

        // Missing data arrives as null, which hides a panel left from an earlier drawing.
        await RenderExtraReward(gaeData.GetValueOrDefault("extraRewardInfo") as ExtraRewardViewModel);
    }

    /// <summary>Ends when the score has reached a stop; at once if the bar can't be seen.</summary>
    public async Task FillToStop(int amount, bool isEnd)
    {
        var full = new TaskCompletionSource();
        void Complete() => full.TrySetResult();
        // Subscribed before the filling starts, because the bar may become full while
        // IncreaseValue is still running.
        OnBarFull.Add(Complete);
        try
        {
            await IncreaseValue(amount, 1, closeCompletedMilestones: true);
            // Only the end of the bar raises the awaited event, so a milestone is done after
            // IncreaseValue. The delay ends the wait if the event doesn't come.
            if (isEnd && SceneObject.IsActiveInScene)
                await Task.WhenAny(full.Task, Clock.Delay(MOST_SECONDS_TO_FILL, UntilDestroyed));
        }
        finally
        {
            // Runs on failure too; otherwise each call would leave a handler on the bar.
            OnBarFull.Remove(Complete);
        }
    }

    public async Task RenderExtraReward(ExtraRewardViewModel? extraReward)
    {
        if (!extraRewardPanel.Exists())
            return;

        // A null or claimed reward goes to the second branch, which deactivates the panel only if
        // it is active.
        if (extraReward is { isClaimed: false })
            await extraRewardPanel.Render(extraReward);
        else if (extraRewardPanel.IsActive)
            await extraRewardPanel.Deactivate();
    }

    public async Task ShowExtraRewardUnlocking()
    {
        // The first delay precedes the unlocking effects, and the second keeps the caller waiting
        // while they play.
        await Clock.Delay(beforeShowExtraRewardDelay, UntilDestroyed);
        OnUnlocking.Raise();
        extraRewardPanel?.OnShowEffect.Raise();
        await Clock.Delay(afterShowExtraRewardDelay, UntilDestroyed);
    }

    public void DeactivateExtraReward() => extraRewardPanel?.Deactivate().Forget("Hiding an extra reward");

    public void UpdateAmountGivenText(int amount)
    {
        if (amountGivenText.Exists())
            amountGivenText.ShowGiven(amount);
    }

    public void UpdateTime(string time)
    {
        if (!timeText.Exists())
            return;

        // Without a HurryLook the comparison is with null, so the event's colour applies. With
        // "#FF0000" and "01:20" the text is "<color=#FF0000>01:20</color>"; on the last day, or
        // with a colour not starting with '#', it is just "01:20".
        bool hasOwnColor = timerTextColor.StartsWith('#') && timeText.SceneObject.Get<HurryLook>()?.IsLastDay != true;
        timeText.Text = hasOwnColor ? string.Format(CultureInfo.InvariantCulture, timerString, timerTextColor, time) : time;
    }

    public void Clickable(bool clickable) => SetInteractable(clickable);

    public void Close() => OnExit.Raise();
    public void Reload() => OnReload.Raise();
    public void OpenBoosterPopup() => OnOpenBoosterPopup.Raise();
    public void BoosterTimerEnded() => OnBoosterTimerEnded.Raise();

    public async Task Activate(float delay)
    {
        await Clock.Delay(delay, UntilDestroyed);
        this.Show();
    }

    /// <summary>Restarts the booster's countdown if it runs already.</summary>
    public async Task ActivateBooster(int seconds, int wholeSeconds)
    {
        OnActivateBooster.Raise();
        await Clock.Delay(activateBoosterDelay, UntilDestroyed);
        if (GameBooster == null)
            return;

        // A booster already on show is only announced as extended, while a hidden one is switched
        // on. The timer starts anew in both cases.
        if (GameBooster.IsActive)
            OnAddingBooster.Raise();
        else
            GameBooster.SetActive(true);
        GameBoosterTimer?.WholeSeconds = wholeSeconds;
        GameBoosterTimer?.StartTimer(seconds);
    }

    public async Task DeactivateBooster()
    {
        OnDeactivateBooster.Raise();
        // The object stays visible during this delay, so that the event raised before it can play
        // an effect on it.
        await Clock.Delay(deactivateBoosterDelay, UntilDestroyed);
        GameBooster?.SetActive(false);
        GameBoosterTimer?.StopTimer(hideTimer: true);
    }

    private Task LoadDynamicImages(IReadOnlyDictionary<string, object?> gaeData) =>
        this.ShowPictures(PicturePlaces.ImagesOf(gaeData));

    private Task RenderBaseBar(IReadOnlyDictionary<string, object?> gaeData, long amount, bool isLock)
    {
        // The mission and its goal are required, and a missing key throws. Prizes and milestones
        // are optional: missing ones, or ones of another type, count as empty.
        var mission = (IReadOnlyDictionary<string, object?>)gaeData["currentMission"]!;
        return Render(
            Convert.ToInt64(mission["goal"], CultureInfo.InvariantCulture), amount,
            gaeData.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?> ?? new Dictionary<string, object?>(), isLock,
            gaeData.GetValueOrDefault("milestonesPrize") as IReadOnlyList<MilestoneBarData> ?? []);
    }
}
