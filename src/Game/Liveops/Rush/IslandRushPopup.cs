namespace Kestrane.Ombrix;

/// <summary>
/// The islands of the rush: all of them, or as many as there is room for. The player's animal stands at the one that is being built.
/// </summary>
public sealed class IslandRushPopup : PopUp
{
    /// <summary>In the order of the steps. Those that scroll grow in number with the way.</summary>
    [SceneData] internal List<IslandRushItem> items = [];

    /// <summary>The last step, wherever the others are. Missing where all are alike.</summary>
    [SceneData] internal IslandRushItem? grandItem;

    /// <summary>Makes one more for the way, behind the others.</summary>
    [SceneData] internal Func<IslandRushItem>? addItem;
    [SceneData] internal ScrollView? scroller;
    [SceneData] internal Image playerImage = null!;
    [SceneData] internal Label counterText = null!;

    /// <summary>Along the islands; missing where they show by themselves how far the player is.</summary>
    [SceneData] internal fillAnimation? bar;
    [SceneData] internal float beforeMoveDelay = 0.7f, playerMoveDuration = 0.7f, afterMoveDelay = 1.1f;

    public readonly SceneEvent OnPlayerMoveStart = new(), OnShowPrizeAnimation = new();

    private readonly List<IslandRushItem> way = [];

    /// <summary>Where the animal stands, as a place on the way; and where it goes, or 0 when it stays.</summary>
    private int present, goingOnTo;

    public override void Enabled()
    {
        base.Enabled();
        GoOn();
    }

    /// <param name="showLastPrizeAnimation">The last step was reached just now: the animal goes on from there, and the popup closes by itself.</param>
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

    /// <summary>Answers with which step it begins.</summary>
    private int LayWay(int steps, int reached, bool isMoving)
    {
        int rows = grandItem == null ? steps : steps - 1;
        while (addItem != null && items.Count < rows)
            items.Add(addItem());
        for (int i = 0; i < items.Count; i++)
            items[i].SceneObject.SetActive(i < rows);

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

    /// <summary>When it can be seen.</summary>
    private void GoOn()
    {
        scroller?.ScrollTo(way.Count > 0 ? way[Math.Min(present, items.Count - 1)] : this);
        if (goingOnTo > 0)
            Move(goingOnTo).Forget("Going on to the next island of the rush");
        goingOnTo = 0;
    }

    private float GetShare(int step) => Math.Clamp(step / (way.Count - 1f), 0f, 1f);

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
