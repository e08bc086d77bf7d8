namespace Kestrane.Ombrix;

/// <summary>Half a wheel at the lower edge, with the button on it, and bet and spins on both sides.</summary>
/// <param name="dye">The event's colour.</param>
/// <param name="token">The picture of a spin.</param>
/// <param name="largest">The picture on the largest slice.</param>
internal class WheelControlsLayout(string dye, string token, string largest) : CanvasLayout<WheelControls>
{
    public const float HEIGHT = 600f;
    private const float SIZE = 900f, MIDDLE = 150f, MARGIN = 28f, SHOULDER = 440f;

    /// <summary>Builds the controls for a layout that changes parts of them.</summary>
    public void Dress(Rect root, WheelControls controls) => Build(root, controls);

    protected override void Build(Rect root, WheelControls controls)
    {
        root.Dock(Side.Bottom, HEIGHT);
        Rect place = root.Area().Fill();
        controls.wheel = place.With<RouletteWheel>();
        controls.wheel.largest = largest;
        controls.wheel.make = slices =>
        {
            Wheel wheel = place.Add(new WheelLayout(slices, dye, SIZE)).At(Spot.Bottom, y: MIDDLE - SIZE / 2f);
            wheel.hub.Hide();
            return wheel;
        };
        controls.spinButton = root.Add(new SpinButtonLayout(token)).At(Spot.Bottom, y: MIDDLE - SpinButtonLayout.SIZE / 2f);
        controls.betButton = root.Add(new BetButtonLayout()).At(Spot.BottomLeft, MARGIN, SHOULDER);
        controls.tokensCounter = root.Add(new CounterLayout(token, width: 200f, pictureId: "currency_sprite"))
            .At(Spot.BottomRight, MARGIN, SHOULDER + 32f);
    }
}
