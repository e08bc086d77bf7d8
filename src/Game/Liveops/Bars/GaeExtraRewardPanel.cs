namespace Kestrane.Ombrix;

/// <summary>Beside a bar: what is to be won at its end for a while.</summary>
public sealed class GaeExtraRewardPanel : Component
{
    [SceneData] internal Timer timer = null!;
    [SceneData] internal PrizePanel? prize;

    /// <summary>Seconds that it takes to go.</summary>
    [SceneData] internal float deactivateDuration;

    public readonly SceneEvent OnActivate = new(), OnDeactivate = new(), OnShowEffect = new();

    private int currentExtraRewardIndex = -1;

    public bool IsActive { get; set; }

    /// <summary>One that is shown already goes on counting down.</summary>
    public async Task Render(ExtraRewardViewModel extraReward)
    {
        if (!prize.Exists() || extraReward.secondsRemaining <= 0)
            return;

        bool isShown = SceneObject.IsActiveInScene && currentExtraRewardIndex == extraReward.missionIndex;
        if (!isShown)
            timer.StartTimer(extraReward.secondsRemaining);
        await prize.Render(extraReward.prizes);
        if (isShown)
            return;

        IsActive = true;
        currentExtraRewardIndex = extraReward.missionIndex;
        OnActivate.Raise();
    }

    public async Task Deactivate()
    {
        IsActive = false;
        OnDeactivate.Raise();
        await Clock.Delay(deactivateDuration, UntilDestroyed);
    }

    /// <summary>For wiring.</summary>
    public void ShowEffect() => OnShowEffect.Raise();
    public void UpdateActiveState() => SceneObject.SetActive(IsActive);
}
