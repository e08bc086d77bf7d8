namespace Kestrane.Ombrix;

/// <summary>All islands of the rush, the first one below. The player's animal stands at the one that is being built.</summary>
public sealed class IslandRushPopup : PopUp
{
    [SceneData] internal List<IslandRushItem> items = [];
    [SceneData] internal Image playerImage = null!;
    [SceneData] internal Label counterText = null!;
    [SceneData] internal float beforeMoveDelay = 0.7f, playerMoveDuration = 0.7f;

    public readonly SceneEvent OnPlayerMoveStart = new(), OnShowPrizeAnimation = new();

    /// <summary>0 when the animal stays where it is.</summary>
    private int goingOnTo;

    public override void Enabled()
    {
        base.Enabled();
        if (goingOnTo > 0)
            Move(goingOnTo).Forget("Going on to the next island of the rush");
        goingOnTo = 0;
    }

    /// <param name="showLastPrizeAnimation">The last step was reached just now: the animal goes on from there.</param>
    public async Task Render(Picture? player, IReadOnlyList<TierData> tiers, Timer? countdown, bool showLastPrizeAnimation)
    {
        int reached = tiers.Count(tier => tier.IsCompleted);
        playerImage.Picture = player ?? playerImage.Picture;
        counterText.Text = reached == tiers.Count ? "All of them!" : $"{reached}/{tiers.Count}";
        for (int i = 0; i < items.Count; i++)
            items[i].SceneObject.SetActive(i < tiers.Count);

        bool isMoving = showLastPrizeAnimation && reached > 0;
        await Task.WhenAll(items.Zip(tiers, (item, tier) =>
            item.Render(isMoving && tier == tiers[reached - 1] ? tier with { IsCompleted = false } : tier)));
        await Render(dynamicImages: null, titleText: null, buttonText: null, countdown);
        StandAt(isMoving ? reached - 1 : reached);
        goingOnTo = isMoving ? reached : 0;
    }

    private void StandAt(int step)
    {
        playerImage.Transform.SetParent(items[Math.Min(step, items.Count - 1)].playerPlace, keepWorldPose: false);
        playerImage.At(Spot.Middle);
    }

    private async Task Move(int reached)
    {
        await Clock.GameDelay(beforeMoveDelay, UntilDestroyed);
        items[reached - 1].tick.PopIn();
        items[reached - 1].SmallJoy(reached);
        OnShowPrizeAnimation.Raise();
        if (reached >= items.Count)
            return;

        OnPlayerMoveStart.Raise();
        playerImage.Transform.SetParent(items[reached].playerPlace);
        Vector3 start = playerImage.Transform.LocalPosition;
        await playerImage.Animate(playerMoveDuration, t => playerImage.Transform.LocalPosition = start * (1f - t), Curve.Smooth);
    }
}
