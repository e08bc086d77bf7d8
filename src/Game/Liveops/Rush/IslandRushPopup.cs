namespace Kestrane.Ombrix;

/// <summary>
/// The islands of the rush, or as many as there is room for. The player's animal stands at the one that is being built.
/// </summary>
public sealed class IslandRushPopup : PopUp
{
    [SceneData] internal List<IslandRushItem> items = [];
    [SceneData] internal Image playerImage = null!;
    [SceneData] internal Label counterText = null!;

    /// <summary>Along the islands; missing where they show by themselves how far the player is.</summary>
    [SceneData] internal fillAnimation? bar;
    [SceneData] internal float beforeMoveDelay = 0.7f, playerMoveDuration = 0.7f;

    public readonly SceneEvent OnPlayerMoveStart = new(), OnShowPrizeAnimation = new();

    /// <summary>0 when the animal stays where it is.</summary>
    private int goingOnTo;

    public override void Enabled()
    {
        base.Enabled();
        GoOn();
    }

    /// <param name="showLastPrizeAnimation">The last step was reached just now: the animal goes on from there.</param>
    public async Task Render(Picture? player, IReadOnlyList<TierData> tiers, Timer? countdown, bool showLastPrizeAnimation)
    {
        int reached = tiers.Count(tier => tier.IsCompleted);
        bool isMoving = showLastPrizeAnimation && reached > 0;
        playerImage.Picture = player ?? playerImage.Picture;
        counterText.Text = reached == tiers.Count ? "All of them!" : $"{reached}/{tiers.Count}";

        int first = FindFirst(reached, tiers.Count, items.Count, isMoving);
        reached -= first;
        tiers = [.. tiers.Skip(first).Take(items.Count)];
        for (int i = 0; i < items.Count; i++)
            items[i].SceneObject.SetActive(i < tiers.Count);

        await Task.WhenAll(items.Zip(tiers, (item, tier) =>
            item.Render(isMoving && tier == tiers[reached - 1] ? tier with { IsCompleted = false } : tier)));
        await Render(dynamicImages: null, titleText: null, buttonText: null, countdown);
        StandAt(isMoving ? reached - 1 : reached);
        goingOnTo = isMoving ? reached : 0;
        if (SceneObject.IsActiveInScene)
            GoOn();
    }

    /// <summary>
    /// The first step that is seen where there are more of them than places. What was seen last comes first then, so that the way goes on.
    /// </summary>
    /// <param name="isArriving">The last step that was reached is to be seen, not the next one.</param>
    internal static int FindFirst(int reached, int steps, int places, bool isArriving)
    {
        int gain = Math.Max(1, places - 1), seen = Math.Max(0, reached - 1);
        if (isArriving)
            seen = Math.Max(0, seen - 1);
        return Math.Clamp(seen / gain * gain, 0, Math.Max(0, steps - places));
    }

    private void StandAt(int step)
    {
        playerImage.Transform.SetParent(items[Math.Min(step, items.Count - 1)].playerPlace, keepWorldPose: false);
        playerImage.At(Spot.Middle);
        bar?.Set(GetShare(step), 1f);
    }

    /// <summary>When it can be seen.</summary>
    private void GoOn()
    {
        if (goingOnTo > 0)
            Move(goingOnTo).Forget("Going on to the next island of the rush");
        goingOnTo = 0;
    }

    private float GetShare(int step) => Math.Clamp(step / (items.Count - 1f), 0f, 1f);

    private async Task Move(int reached)
    {
        await Clock.GameDelay(beforeMoveDelay, UntilDestroyed);
        items[reached - 1].tick.PopIn();
        items[reached - 1].SmallJoy(reached);
        bar?.Fill(GetShare(reached) - GetShare(reached - 1));
        OnShowPrizeAnimation.Raise();
        if (reached >= items.Count)
            return;

        OnPlayerMoveStart.Raise();
        playerImage.Transform.SetParent(items[reached].playerPlace);
        Vector3 start = playerImage.Transform.LocalPosition;
        await playerImage.Animate(playerMoveDuration, t => playerImage.Transform.LocalPosition = start * (1f - t), Curve.Smooth);
    }
}
