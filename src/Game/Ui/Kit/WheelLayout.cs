namespace Kestrane.Ombrix;

/// <summary>A wheel of prizes with any number of slices, and a pointer above it.</summary>
/// <param name="dye">The event that gives every second slice and the rim their colour.</param>
internal sealed class WheelLayout(int slices, string dye = "Wheel", float size = 960f) : CanvasLayout<Wheel>
{
    /// <summary>Shares of the wheel's size.</summary>
    private const float RIM = 0.08f, PEG = 0.044f, HUB = 0.2f, POINTER = 0.115f;

    /// <summary>Shares of the distance from the middle to the edge.</summary>
    private const float PICTURE_PLACE = 0.7f, NUMBER_PLACE = 0.46f;
    private const float SEVERAL_TOP = 0.89f, SEVERAL_HEIGHT = 0.62f;

    /// <summary>The fewest pegs that still make a wheel rattle.</summary>
    private const int MIN_PEGS = 10;

    /// <summary>The colour of the last slice when their number is odd. Otherwise, two slices of the same colour would lie side by side.</summary>
    private static readonly Color between = new(255, 222, 150);
    private static readonly Color dim = new(176, 146, 140), sunlight = new(255, 240, 190, 0);

    private readonly float sliceDegrees = 360f / slices;

    private readonly float radius = size * (0.5f - RIM / 2f);

    protected override void Build(Rect root, Wheel wheel)
    {
        root.Sized(size, size);
        root.Image("wheelShadow").Sized(size * 1.1f, size * 1.1f).At(Spot.Middle, y: -size * 0.022f).IgnoresPresses = true;

        // Visible behind slices that are faded.
        root.Image($"slice{dye}").Sized(radius * 2f, radius * 2f).At(Spot.Middle).Color = dim;
        wheel.disc = root.Area().Fill();
        for (int i = 0; i < slices; i++)
            wheel.slices.Add(AddSlice(wheel.disc, i));

        root.Image($"rim{dye}").Fill().PictureId("wheel_rim").IgnoresPresses = true;
        wheel.pegsPerSlice = (MIN_PEGS + slices - 1) / slices;
        wheel.pegs = AddPegs(root, slices * wheel.pegsPerSlice, wheel.pegsPerSlice);
        wheel.front = root.Area().Fill();
        wheel.light = wheel.front.Image("glow").Sized(size, size).At(Spot.Middle, y: radius * 0.8f);
        (wheel.light.Color, wheel.light.IgnoresPresses) = (sunlight, true);
        wheel.hub = root.Image("buttonRoundGold").Sized(size * HUB, size * HUB * 116f / 112f).At(Spot.Middle).Rect;
        Image cap = wheel.hub.Image("sprout").Sized(size * HUB * 0.62f, size * HUB * 0.62f)
            .At(Spot.Middle, y: size * HUB * 0.03f).PictureId("wheel_sign");
        wheel.pointer = root.Area().At(Spot.Top);
        Image needle = wheel.pointer.Image("pointer").Sized(size * POINTER, size * POINTER * 150f / 110f).PictureId("wheel_pointer");
        needle.At(Spot.Middle, y: -size * POINTER * 0.25f);
        cap.IgnoresPresses = needle.IgnoresPresses = true;

        root.With<Button>().OnClick.Add(wheel.Hurry);
        (wheel.tick, wheel.chord) = (root.Sound("peg"), root.Sound("chord"));
    }

    private WheelSlice AddSlice(Rect disc, int index)
    {
        WheelSlice slice = disc.Add<WheelSlice>("Slice").Fill();
        slice.place = index * sliceDegrees;
        slice.Transform.LocalAngles = new Vector3(0f, 0f, -slice.place);
        slice.group = slice.With<CanvasGroup>();

        Image face = slice.Image(index % 2 == 1 ? $"slice{dye}" : "slice").Sized(radius * 2f, radius * 2f).At(Spot.Middle);
        if (slices % 2 == 1 && index == slices - 1)
            face.Color = between;
        (face.FillShape, face.FillAmount) = (FillShape.Clockwise, 1f / slices);
        face.Transform.LocalAngles = new Vector3(0f, 0f, sliceDegrees / 2f);
        AddSpoke(slice, -0.5f);
        AddSpoke(slice, 0.5f);

        float room = 2f * radius * PICTURE_PLACE * FindSlope();
        float picture = MathF.Min(room * 0.68f, size * 0.2f);
        Image light = slice.Image("glow").Sized(picture * 1.7f, picture * 1.7f).At(Spot.Middle, y: radius * PICTURE_PLACE);
        light.IgnoresPresses = true;
        slice.picture = slice.Image("unknown").Sized(picture, picture).At(Spot.Middle, y: radius * PICTURE_PLACE);
        slice.picture.KeepsAspect = true;
        float letters = Math.Clamp(picture * 0.42f, size * 0.046f, size * 0.07f);
        slice.number = slice.Text("", Look.Number with { Size = letters }).Sized(room * 0.66f, letters * 1.3f)
            .At(Spot.Middle, y: radius * NUMBER_PLACE);
        AddSeveral(slice, picture * 0.76f);
        return slice;
    }

    /// <summary>Shows several prizes on one slice: two side by side, and the others closer to the middle.</summary>
    private void AddSeveral(WheelSlice slice, float picture)
    {
        PrizePanel prizes = slice.several = slice.PrizesInLines(picture, longest: 2, hasTooltips: false).Hidden();
        prizes.OnShown.Add(count =>
        {
            (float width, float height) = (MathF.Max(1f, prizes.Rect.Size.X), MathF.Max(1f, prizes.Rect.Size.Y));

            // Slices get narrower towards the middle, so the lower corners of the first line decide.
            float slope = FindSlope(), line = height / MathF.Max(1f, MathF.Ceiling(count / 2f));
            float scale = MathF.Min(radius * SEVERAL_HEIGHT / height, radius * SEVERAL_TOP * slope / (width / 2f + line * slope));
            scale = MathF.Min(1f, scale);
            prizes.SetScale(scale);
            prizes.At(Spot.Middle, y: radius * SEVERAL_TOP - scale * height / 2f);
        });
    }

    /// <summary>Half a slice's width, as a share of the distance from the middle.</summary>
    private float FindSlope() => MathF.Tan(MathF.Min(MathF.PI / slices, 0.7f));

    /// <summary>Covers the edge between two slices, which isn't smooth.</summary>
    private void AddSpoke(WheelSlice slice, float side)
    {
        Rect way = slice.Area().At(Spot.Middle);
        way.Transform.LocalAngles = new Vector3(0f, 0f, side * sliceDegrees);
        way.Image("spoke").Sized(size * 0.0145f, radius).At(Spot.Middle, y: radius / 2f).IgnoresPresses = true;
    }

    /// <summary>No peg lies at the middle of a slice, as the pointer comes to rest there.</summary>
    private Rect AddPegs(Rect root, int count, int eachSlice)
    {
        Rect pegs = root.Area().Fill();
        for (int i = 0; i < count; i++)
        {
            float degrees = (i + 0.5f) * sliceDegrees / eachSlice;
            (float x, float y) = MathF.SinCos(float.DegreesToRadians(degrees));
            float distance = size * (0.5f - RIM / 2f);
            Image peg = pegs.Image("peg").Sized(size * PEG, size * PEG).At(Spot.Middle, x * distance, y * distance);
            peg.IgnoresPresses = true;
        }

        return pegs;
    }
}
