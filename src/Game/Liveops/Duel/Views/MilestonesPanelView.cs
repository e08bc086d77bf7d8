using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The wins on the way to the grand prize. When there are more wins than planks, it shows those around the next one, and the last.</summary>
internal sealed class MilestonesPanelView : Component
{
    [SceneData] internal List<MilestonePanelItemView> milestones = [];
    [SceneData] internal PrizePanel grandPrizeView = null!;

    private IReadOnlyList<(string Picture, string Amount)> prizes = [];
    private int totalMissionsCount;

    /// <param name="total">The number of wins for the grand prize.</param>
    public void Render(int wins, int total, IReadOnlyList<(string Picture, string Amount)> prizes)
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

/// <summary>A plank with the prize for a win.</summary>
internal sealed class MilestonePanelItemView : Component
{
    [SceneData] internal Image board = null!, picture = null!, tick = null!;
    [SceneData] internal Rect goods = null!;
    [SceneData] internal Label amount = null!;

    private bool? wasWon;

    /// <param name="win">The number of the win; null for a gap.</param>
    public void Render(int? win, int wins, (string Picture, string Amount)? prize)
    {
        bool isWon = win <= wins, isNext = win == wins + 1;
        board.Picture = isWon || isNext ? DuelForms.Step : DuelForms.MissingStep;
        picture.SceneObject.SetActive(prize != null);
        if (prize is { } shown)
            picture.Picture = Host.Assets.GetPicture(shown.Picture);
        amount.Text = win == null ? "..." : prize?.Amount ?? win.Value.ToString(CultureInfo.InvariantCulture);
        goods.SceneObject.SetActive(!isWon);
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
    protected override void Build(Rect root, MilestonePanelItemView step)
    {
        root.Sized(width, 96f);
        step.board = root.Add<Image>("Board").Sized(width, width).At(Spot.Middle);
        step.goods = root.Row(gap: 2f).At(Spot.Middle, y: 2f);
        step.picture = step.goods.Image("step").Sized(54f, 54f);
        step.amount = step.goods.Text("", Look.Number with { Size = 34f });
        step.tick = root.Image("tick").Sized(72f, 72f).At(Spot.Middle).PopsIn().Hidden();
    }
}
