namespace Kestrane.Ombrix;

/// <summary>A level of the pass: a leaf of the vine with a free prize on its left and a golden one on its right.</summary>
internal sealed class PassLeaf : Component
{
    private const float UNFOLD_SECONDS = 0.35f;

    /// <summary>The scale of a leaf that is still a bud.</summary>
    private const float BUD = 0.74f;

    [SceneData] internal Image leaf = null!;
    [SceneData] internal PassGift free = null!, golden = null!;

    /// <param name="isFreeTaken">The free prize is claimed. <paramref name="isGoldenTaken"/> says the same of the golden one.</param>
    public void Show(bool isGrown, bool isFreeTaken, bool isGoldenTaken)
    {
        leaf.Color = Color.White;
        if (!isGrown)
            leaf.Unknown();
        leaf.SetScale(isGrown ? 1f : BUD);
        GiftState usual = isGrown ? GiftState.Ready : GiftState.Waiting;
        free.Show(isFreeTaken ? GiftState.Taken : usual);
        golden.Show(isGoldenTaken ? GiftState.Taken : usual);
    }

    public async Task Unfold(int note)
    {
        leaf.Color = Color.White;
        await leaf.Animate(UNFOLD_SECONDS, t => leaf.SetScale(float.Lerp(0.2f, 1f, t)), Curve.OutBack);
        leaf.Burst(Bursts.Petals, 0.9f);
        free.Ripen(note);
        golden.Ripen(note + 2);
    }
}

/// <param name="aside">The offset to the side, because the leaf lies on the winding vine.</param>
internal sealed class PassLeafLayout(int level, float aside) : CanvasLayout<PassLeaf>
{
    private const float WIDTH = 1032f;

    private static readonly Color lilac = new(222, 212, 246), amber = new(255, 238, 214);

    protected override void Build(Rect root, PassLeaf row)
    {
        root.Sized(WIDTH, Vine.PITCH);
        row.free = root.Add(new PassGiftLayout("card", lilac)).At(Spot.Left);
        row.golden = root.Add(new PassGiftLayout("cardGold", amber)).At(Spot.Right);
        row.leaf = root.Image("vineLeaf").Sized(168f, 160f).At(Spot.Middle, aside).PictureId("vine_leaf");
        row.leaf.Text($"{level}", Look.Number with { Size = 58f, OutlineWidth = 5f }).At(Spot.Middle, y: 4f);
    }
}
