/*
 * Builds a chest as a square button and assigns the parts that StealGameItem animates; the clock
 * and the amount stay hidden until Ring and LeaveEmpty pop them in.
 */
namespace Kestrane.Ombrix;

internal sealed class StealGameItemLayout : CanvasLayout<StealGameItem>
{
    private const float SIZE = 270f;

    protected override void Build(Rect root, StealGameItem chest)
    {
        root.Sized(SIZE, SIZE);
        chest.button = root.With<Button>();
        chest.box = root.Image("chestWood").Fill();
        // The shaking and squashing in Open turn and scale the box about this off-centre point.
        chest.box.Rect.Pivot = new Vector2(0.5f, 0.1f);
        chest.clock = root.Area().Sized(310f, 310f).At(Spot.Middle).PopsIn().Hidden();
        chest.clock.Image("glow").Fill(-200f).Breathes().Color = new Color(255, 82, 60, 210);
        chest.clock.Image("clock").Fill();
        chest.amount = root.Text("", Look.Number with { Size = 54f }).At(Spot.Bottom, y: 40f).PopsIn().Hidden();
    }
}
