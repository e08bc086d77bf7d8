namespace Kestrane.Ombrix;

/// <summary>A stall with its awning. What it sells lies on its shelf.</summary>
/// <param name="id">The tag of its goods.</param>
internal sealed class StallLayout(string id, string name, string sign, string awning) : CanvasLayout<StoreSection>
{
    private const float WIDTH = 1048f;

    protected override void Build(Rect root, StoreSection section)
    {
        section.id = id;
        root.Sized(WIDTH, StoreItemLayout.HEIGHT + 196f);
        root.Image("stall").Fill(new(10f, 70f, 10f, 0f));
        section.shelf = root.Row(gap: 16f).Sized(WIDTH - 80f, StoreItemLayout.HEIGHT).At(Spot.Bottom, y: 44f);

        Rect head = root.Image(awning).At(Spot.Top).Row(gap: 12f).At(Spot.Top, y: 4f);
        head.Image(sign).Sized(72f, 72f);
        head.Text(name, Look.HeadingOnColor);
    }
}
