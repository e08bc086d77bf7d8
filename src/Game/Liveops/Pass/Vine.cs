namespace Kestrane.Ombrix;

/// <summary>The vine that grows from leaf to leaf. The part that hasn't grown yet is a shadow.</summary>
internal sealed class Vine : Component
{
    /// <summary>The distance between two leaves.</summary>
    public const float PITCH = 190f;

    /// <summary>How far the vine winds to each side.</summary>
    public const float SWING = 44f;
    private const float GROW_SECONDS = 0.6f, HOP_SECONDS = 0.25f;

    /// <summary>The player's place before the first leaf has grown.</summary>
    private static readonly Vector2 besidePot = new(290f, -70f);

    /// <summary>The pictures of the vine from the ground up, each two leaves long.</summary>
    [SceneData] internal List<Image> parts = [];
    [SceneData] internal Rect tip = null!;

    /// <summary>The player's face, beside the last leaf.</summary>
    [SceneData] internal Card face = null!;
    [SceneData] internal List<PassLeaf> leaves = [];

    private float level;

    /// <param name="levels">The height of the vine in leaves. 8.5 means half the way from the eighth leaf to the ninth.</param>
    public void Stand(float levels)
    {
        Pose(levels);
        face.Rect.AnchoredPosition = BesideLeaf((int)levels - 1);
    }

    private void Pose(float levels)
    {
        level = levels;
        float height = MathF.Max(0f, levels - 0.5f);
        for (int i = 0; i < parts.Count; i++)
            parts[i].FillAmount = Math.Clamp(height / 2f - i, 0f, 1f);

        tip.AnchoredPosition = new Vector2(Aside(height), height * PITCH);
        tip.Transform.LocalAngles = new Vector3(0f, 0f, -24f * MathF.Cos(height * MathF.PI));
    }

    public async Task GrowTo(float levels)
    {
        float start = level;
        await this.Animate(GROW_SECONDS, t => Pose(float.Lerp(start, levels, t)), Curve.OutQuad);
        for (int i = (int)start; i < (int)levels; i++)
        {
            await leaves[i].Unfold(i);
            _ = face.Rect.SlideTo(BesideLeaf(i), HOP_SECONDS, Curve.OutBack);
        }
    }

    /// <summary>Returns the place beside a leaf where the vine leaves room.</summary>
    private static Vector2 BesideLeaf(int index) => index < 0 ? besidePot : new(-2.7f * Aside(index + 0.5f), (index + 0.5f) * PITCH);

    public static float Aside(float height) => SWING * MathF.Sin(height * MathF.PI);
}

internal sealed class VineLayout(int levels) : CanvasLayout<Vine>
{
    private const float PART_WIDTH = 228f;

    /// <summary>The length of each picture, in leaves.</summary>
    private const int PART = 2;

    protected override void Build(Rect root, Vine vine)
    {
        root.Sized(PART_WIDTH, levels * Vine.PITCH);
        int parts = (levels + PART - 1) / PART;
        for (int i = 0; i < parts; i++)
        {
            // With an odd number of leaves, the last picture is cut in half.
            Image shadow = AddPart(root, i);
            shadow.Unknown();
            shadow.FillAmount = Math.Min(1f, (levels - i * PART) / (float)PART);
        }

        for (int i = 0; i < parts; i++)
            vine.parts.Add(AddPart(root, i));

        vine.tip = root.Area().At(Spot.Bottom);
        foreach (int side in (int[])[-1, 1])
        {
            Image leaf = vine.tip.Image("vineLeaf").Sized(64f, 60f).At(Spot.Middle, side * 20f, 16f);
            leaf.Transform.LocalAngles = new Vector3(0f, 0f, side * -42f);
        }

        for (int i = 0; i < levels; i++)
            vine.leaves.Add(root.Add(new PassLeafLayout(i + 1, Vine.Aside(i + 0.5f))).At(Spot.Bottom, y: i * Vine.PITCH));

        vine.face = root.Face(112f).At(Spot.Bottom);
    }

    private static Image AddPart(Rect root, int index)
    {
        Image part = root.Image("vine").Sized(PART_WIDTH, PART * Vine.PITCH).At(Spot.Bottom, y: index * PART * Vine.PITCH).PictureId("vine_part");
        part.FillShape = FillShape.BottomToTop;
        return part;
    }
}
