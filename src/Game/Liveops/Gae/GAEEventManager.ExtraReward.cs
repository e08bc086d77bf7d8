using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// The extra reward that is sometimes available at the end of a mission for a limited time, and the booster that multiplies points.
/// </summary>
public sealed partial class GAEEventManager
{
    private const string EXTRA_REWARD_START_TIME_ID = "extra_reward_start_time";

    /// <summary>When more seconds than this are left at the end of the countdown, the countdown was wrong.</summary>
    private const int EXTRA_REWARD_DEACTIVATE_THRESHOLD = 3;

    private Timer extraRewardTimer = null!;

    private int boosterMultiplier = 1;

    protected override int Multiplier => boosterMultiplier;

    public MissionExtraReward? GetCurrentExtraReward() => IsEventActive ? Event!.GaeBase.CurrentExtraReward : null;

    /// <summary>Draws the player's attention to the extra reward.</summary>
    public async Task ShowCurrentExtraReward()
    {
        if (Bar == null || GetCurrentExtraReward() == null)
            return;

        await view.RenderExtraReward(Bar.GetExtraRewardViewModel());
        view.ShowExtraRewardUnlocking().Forget("Showing an extra reward");
    }

    /// <summary>Activates the "BarBreaker" booster, which multiplies points.</summary>
    /// <param name="wholeSeconds">The booster's time from its start to its end.</param>
    public void ActivateBooster(int multiplier, int seconds, int wholeSeconds)
    {
        boosterMultiplier = multiplier;
        Bar?.ActivateBooster(seconds, wholeSeconds);
    }

    public void DeactivateBooster()
    {
        boosterMultiplier = 1;
        Bar?.DeactivateBooster();
    }

    private void BindExtraReward(Router router)
    {
        extraRewardTimer = router.Add<Timer>("GaeExtraRewardTimer");
        extraRewardTimer.OnTimerFinish.Add(() => EndExtraReward().Forget("Ending an extra reward"));
    }

    private void TakeExtraReward(ProcessTurnResult answer) => SetExtraReward(answer.gae_extra_reward);

    /// <summary>Adds an extra reward. It counts only from the next grant on, because the points of this turn are still on their way.</summary>
    private void SetExtraReward(GaeExtraReward? gaeExtraReward)
    {
        if (gaeExtraReward == null || Event == null)
            return;

        var reward = new MissionExtraReward(gaeExtraReward);
        Event.AddExtraReward(reward, isActive: false);
        extraRewardTimer.StartTimer(reward.GetSecondsRemaining(Player.ServerTime));
        Frame.Preferences.SetText(EXTRA_REWARD_START_TIME_ID, Dates.GetAnalyticsTimestamp(Player.ServerTime));
    }

    private void ResumeExtraReward()
    {
        if (GetCurrentExtraReward()?.GetSecondsRemaining(Player.ServerTime) is int seconds and > 0)
            extraRewardTimer.StartTimer(seconds);
    }

    private void StopExtraReward()
    {
        extraRewardTimer.StopTimer(hideTimer: true);
        Frame.Preferences.Delete(EXTRA_REWARD_START_TIME_ID);
    }

    /// <summary>Removes the extra reward when its time is up, but not before the end of the running turn, which may still win it.</summary>
    private async Task EndExtraReward()
    {
        await WaitForBoard();
        if (Bar == null || GetCurrentExtraReward() is not { } reward)
            return;

        if (reward.GetSecondsRemaining(Player.ServerTime) > EXTRA_REWARD_DEACTIVATE_THRESHOLD)
        {
            ResumeExtraReward();
            return;
        }

        Bar.DeactivateExtraReward();
        Event!.GaeBase.RemoveCurrentExtraReward();
        StopExtraReward();
    }
}
