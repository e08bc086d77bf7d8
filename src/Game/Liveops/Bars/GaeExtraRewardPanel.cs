namespace Kestrane.Ombrix;

/// <summary>Shows an extra prize at the end of a bar that can only be won for a while.</summary>
public sealed class GaeExtraRewardPanel : Component
{
    [SceneData] internal Timer timer = null!;
    [SceneData] internal PrizePanel? prize;

    [SceneData] internal float deactivateDuration;

    public readonly SceneEvent OnActivate = new(), OnDeactivate = new(), OnShowEffect = new();

    private int currentExtraRewardIndex = -1;

    public bool IsActive { get; set; }

    /// <summary>When an extra reward is shown already, its countdown goes on.</summary>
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

    public void ShowEffect() => OnShowEffect.Raise();
    public void UpdateActiveState() => SceneObject.SetActive(IsActive);
}
