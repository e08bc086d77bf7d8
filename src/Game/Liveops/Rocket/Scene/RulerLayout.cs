/*
 * Builds the ruler's panel and fills the fields that Ruler.Render works with. The marks go into a
 * masked inner area, while the flag, the face and the rocket hang on the panel itself, outside the
 * mask.
 */
namespace Kestrane.Ombrix;

/// <summary>The scale for the rocket's altitude, with a mark for the best one.</summary>
internal sealed class RulerLayout : CanvasLayout<Ruler>
{
    private const float WIDTH = 176f, HEIGHT = 900f;
    private const float FACE = 92f;

    protected override void Build(Rect root, Ruler ruler)
    {
        root.Sized(WIDTH, HEIGHT).Image("chip").Fill().Color = Color.White * 0.62f;
        Rect glass = root.Area().Fill(new(8f, 24f, 8f, 28f));
        // Render puts the lowest mark 480 to 600 below the middle, beyond the panel's half height
        // of 450, so it has to be clipped.
        glass.With<Mask>();
        for (int i = 0; i < Ruler.MARKS; i++)
        {
            Rect mark = glass.Area().Sized(WIDTH, 60f).At(Spot.Middle);
            mark.Image("white").Sized(24f, 6f).At(Spot.Left, 4f).Color = new Color(255, 255, 255, 190);
            ruler.marks.Add((mark, mark.Text("", Look.Caption with { Size = 32f }).At(Spot.Left, 32f)));
        }

        ruler.best = root.Image("raceFlag").Sized(104f, 84f).At(Spot.Middle, 6f).Rect;
        ruler.face = root.Face(FACE).At(Spot.Right, -FACE * 0.8f);
        ruler.rocket = root.Image("buttonRoundGold").Sized(FACE, FACE).At(Spot.Right, -FACE * 0.8f).Hidden();
        ruler.rocket.Image("rocket").Sized(FACE * 0.66f, FACE * 0.66f).At(Spot.Middle, y: 2f);
    }
}
