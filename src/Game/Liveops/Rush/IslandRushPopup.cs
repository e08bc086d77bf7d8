namespace Kestrane.Ombrix;

/// <summary>The popup with the islands of the rush: all of them, or as many as fit. The player's animal stands at the current one.</summary>
public sealed class IslandRushPopup : PopUp
{
    /// <summary>The islands in the order of the steps. In a scrolling list, more are added when needed.</summary>
    [SceneData] internal List<IslandRushItem> items = [];

    /// <summary>The last island, if it has a place of its own.</summary>
    [SceneData] internal IslandRushItem? grandItem;

    /// <summary>Creates another island for the list; null when their number is fixed.</summary>
    [SceneData] internal Func<IslandRushItem>? addItem;
    [SceneData] internal ScrollView? scroller;
    [SceneData] internal Image playerImage = null!;
    [SceneData] internal Label counterText = null!;

    /// <summary>The bar along the islands; null when the islands themselves show the progress.</summary>
    [SceneData] internal fillAnimation? bar;
    [SceneData] internal float beforeMoveDelay = 0.7f, playerMoveDuration = 0.7f, afterMoveDelay = 1.1f;

    public readonly SceneEvent OnPlayerMoveStart = new(), OnShowPrizeAnimation = new();

    private readonly List<IslandRushItem> way = [];

    /// <summary>The place where the animal stands, and the one to which it goes; 0 when it stays.</summary>
    private int present, goingOnTo;

    /// <summary>The steps before the first visible one, and all steps of the rush.</summary>
    private int passed, steps;

    public override void Enabled()
    {
        base.Enabled();
        GoOn();
    }

    /// <param name="showLastPrizeAnimation">The last step was just reached: the animal moves on from there, and the popup closes by itself.</param>
    public async Task Render(
        Picture? player, IReadOnlyList<TierData> tiers, Timer? countdown, bool showLastPrizeAnimation,
        IReadOnlyList<Dictionary<string, object?>>? dynamicImages)
    {
        int reached = tiers.Count(tier => tier.IsCompleted);
        bool isMoving = showLastPrizeAnimation && reached > 0;
        playerImage.Picture = player ?? playerImage.Picture;
        counterText.Text = reached == tiers.Count ? "All of them!" : $"{reached}/{tiers.Count}";
        actionButton?.SceneObject.SetActive(!isMoving);
        close?.SceneObject.SetActive(!isMoving);

        int first = LayWay(tiers.Count, reached, isMoving);
        (passed, steps) = (first, tiers.Count);
        reached -= first;
        tiers = [.. tiers.Skip(first).Take(way.Count)];
        await Task.WhenAll(way.Zip(tiers, (item, tier) =>
            item.Render(isMoving && tier == tiers[reached - 1] ? tier with { IsCompleted = false } : tier, dynamicImages)));
        await Render(dynamicImages?.ToList(), titleText: null, buttonText: null, countdown);
        StandAt(isMoving ? reached - 1 : reached);
        goingOnTo = isMoving ? reached : 0;
        if (SceneObject.IsActiveInScene)
            GoOn();
    }

    /// <summary>
    /// Returns the first visible step, when there are more steps than places. The last known step comes first, so that the way continues.
    /// </summary>
    /// <param name="isArriving">Shows the step that was just reached, not the next one.</param>
    internal static int FindFirst(int reached, int steps, int places, bool isArriving)
    {
        int gain = Math.Max(1, places - 1), seen = Math.Max(0, reached - 1);
        if (isArriving)
            seen = Math.Max(0, seen - 1);
        return Math.Clamp(seen / gain * gain, 0, Math.Max(0, steps - places));
    }

    /// <summary>Lays out the islands, and returns the first visible step.</summary>
    private int LayWay(int steps, int reached, bool isMoving)
    {
        int rows = grandItem == null ? steps : steps - 1;
        while (addItem != null && items.Count < rows)
            items.Add(addItem());
        items.ShowFirst(rows);

        way.Clear();
        way.AddRange(items.Take(rows));
        if (grandItem != null)
            way.Add(grandItem);
        return FindFirst(reached, steps, way.Count, isMoving);
    }

    private void StandAt(int step)
    {
        present = Math.Min(step, way.Count - 1);
        playerImage.Transform.SetParent(way[present].playerPlace, keepWorldPose: false);
        playerImage.At(Spot.Middle);
        bar?.Set(GetShare(step), 1f);
    }

    /// <summary>Starts the animation when the popup is visible.</summary>
    private void GoOn()
    {
        // The last island lies above the list.
        scroller?.ScrollTo(way.Count > 1 ? way[Math.Min(present, way.Count - 2)] : this);
        if (goingOnTo > 0)
            Move(goingOnTo).Forget("Going on to the next island of the rush");
        goingOnTo = 0;
    }

    private float GetShare(int step) => Math.Clamp((float)(passed + step) / steps, 0f, 1f);

    private async Task Move(int reached)
    {
        await Clock.GameDelay(beforeMoveDelay, UntilDestroyed);
        way[reached - 1].tick.PopIn();
        way[reached - 1].SmallJoy(reached);
        bar?.Fill(GetShare(reached) - GetShare(reached - 1));
        if (reached < way.Count)
            await WalkTo(way[reached]);
        else
            OnShowPrizeAnimation.Raise();

        await Clock.GameDelay(afterMoveDelay, UntilDestroyed);
        Close();
    }

    private async Task WalkTo(IslandRushItem next)
    {
        OnPlayerMoveStart.Raise();
        next.padlock.Hide();
        if (next != grandItem)
            scroller?.ScrollTo(next, playerMoveDuration, Curve.Smooth);
        playerImage.Transform.SetParent(next.playerPlace);
        Vector3 start = playerImage.Transform.LocalPosition;
        await playerImage.Animate(playerMoveDuration, t => playerImage.Transform.LocalPosition = start * (1f - t), Curve.Smooth);
    }
}
