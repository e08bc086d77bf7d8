using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The wins on the way to the grand prize. When there are more wins than planks, it shows those around the next one, and the last.</summary>
internal sealed class MilestonesPanelView : Component
{
    [SceneData] internal List<MilestonePanelItemView> milestones = [];
    [SceneData] internal PrizePanel grandPrizeView = null!;

    private IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes = [];
    private int totalMissionsCount;

    /// <param name="total">The number of wins for the grand prize.</param>
    /// <param name="prizes">Those of each win.</param>
    public void Render(int wins, int total, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes)
    {
        (this.prizes, totalMissionsCount) = (prizes, total);
        UpdateMission(wins);
    }

    public void UpdateMission(int wins)
    {
        List<int?> slots = FindSlots(milestones.Count, totalMissionsCount, wins);
        milestones.ShowFirst(slots.Count);
        foreach ((MilestonePanelItemView plank, int? slot) in milestones.Zip(slots))
            plank.Render(slot, wins, slot is { } win && win <= prizes.Count ? prizes[win - 1] : null);
    }

    /// <summary>Shakes the wins that a loss may take away.</summary>
    public async Task Shake() => await this.Animate(0.6f, t =>
    {
        for (int i = 0; i < milestones.Count; i++)
            milestones[i].Transform.LocalAngles = new Vector3(0f, 0f, 7f * MathF.Sin(t * 34f + i * 2f) * (1f - t));
    }, Curve.Linear);

    /// <summary>Returns the number of the win on each plank; null for a gap.</summary>
    internal static List<int?> FindSlots(int places, int total, int wins)
    {
        int count = Math.Min(places, total), left = total - count;
        bool isFull = wins > left;
        int start = isFull ? left : Math.Max(0, wins - 1);
        return [.. Enumerable.Range(0, count).Select(i =>
            count == 1 ? wins + 1
            : i == count - 1 ? total
            : !isFull && i == count - 2 && left > 0 ? (int?)null
            : start + i + 1)];
    }
}

/// <summary>A plank with the number of a win, and its prize.</summary>
internal sealed class MilestonePanelItemView : Component
{
    [SceneData] internal Image board = null!, tick = null!;
    [SceneData] internal PrizePanel prizes = null!;
    [SceneData] internal Label number = null!, gap = null!;

    private static readonly Dictionary<string, object?> nothing = [];

    private bool? wasWon;

    /// <param name="win">The number of the win; null for a gap.</param>
    public void Render(int? win, int wins, IReadOnlyDictionary<string, object?>? prize)
    {
        bool isWon = win <= wins, isNext = win == wins + 1;
        board.Picture = isWon || isNext ? DuelForms.Step : DuelForms.MissingStep;
        number.Text = win?.ToString(CultureInfo.InvariantCulture) ?? "";
        gap.SceneObject.SetActive(win == null);
        prizes.Render(isWon || prize == null ? nothing : prize).Forget("Showing the prize of a win");
        if (isWon && wasWon == false)
            tick.PopIn();
        else
            tick.SceneObject.SetActive(isWon);
        if (isNext)
            this.Beat();
        wasWon = isWon;
    }
}

internal sealed class MilestonePanelItemLayout(float width) : CanvasLayout<MilestonePanelItemView>
{
    private const float PRIZE = 104f;

    protected override void Build(Rect root, MilestonePanelItemView step)
    {
        root.Sized(width, 96f);
        step.board = root.Add<Image>("Board").Sized(width, width).At(Spot.Middle);
        step.board.Image("white").Fill().PictureId("milestone").Picture = null;
        step.gap = root.Text("...", Look.Number).At(Spot.Middle);
        root.PrizePlate(PRIZE, out step.prizes).At(Spot.Middle).Picture = null;
        step.prizes.more!.At(Spot.TopRight, -16f);
        step.number = root.Text("", Look.Caption with { Size = 28f }).At(Spot.TopLeft, 10f);
        step.tick = root.Image("tick").Sized(72f, 72f).At(Spot.Middle).PopsIn().Hidden();
    }
}
