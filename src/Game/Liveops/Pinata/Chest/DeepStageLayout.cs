namespace Kestrane.Ombrix;

/// <summary>Under water, where the light comes from above in beams. The chest hangs on its chain.</summary>
internal sealed class DeepStageLayout : WorldLayout<HitStage>
{
    private const float CHAIN = 4f, HEIGHT = 4.9f;

    private static readonly Vector3[] corners =
        [new(-1.85f, 0f, 0f), new(1.85f, 0f, 0f), new(0f, -0.7f, 0f), new(0f, 6.4f, 0f)];

    private static readonly SkyLook deep = Skies.Night with
    {
        Sky = new Color(120, 240, 244),
        Haze = new Color(14, 92, 160),
        Sun = new Color(255, 250, 226),
        Shade = new Color(184, 212, 226),
        Stars = 1f,
    };

    protected override void Build(Transform root, HitStage stage)
    {
        stage.view = root.Stage(Stages.Events, deep, pitch: -3f, fieldOfView: 30f, corners);
        stage.view.sea.Hide();
        stage.crumbs = Bursts.Splinters with { With = Bursts.Bubbles };
        root.Mesh(DeepChestForms.Ground);
        root.Mesh(DeepChestForms.Wreck).Standing(5f, -0.9f, 26f, yaw: 24f).Transform.LocalAngles = new Vector3(0f, 24f, 9f);
        AddLight(root);
        AddLife(root);

        stage.hold = root.Add<Swing>("Chain").Standing(0f, HEIGHT + CHAIN, 0f);
        (stage.hold.pace, stage.hold.calm, stage.hold.breeze) = (0.4f, 1f, 1.2f);
        stage.hold.Mesh(DeepChestForms.Chain(CHAIN)).Standing(0f, -CHAIN, 0f);
        stage.parts = new PinataParts(Colors: 4);
        stage.make = (state, look) => stage.hold.Add(new DeepChestLayout()).Standing(0f, -CHAIN, 0f, yaw: 200f)
            .Dyed(state, look, 0f, 28f, 0f, 150f, 250f, 320f);
        stage.glow = root.Canvas(100f, 100f, facesCamera: true).Standing(0f, HEIGHT - 1.4f, 3f)
            .Image("glow").Sized(900f, 900f).At(Spot.Middle);
    }

    /// <summary>Adds beams of light, some behind the chest and some before it.</summary>
    private static void AddLight(Transform root)
    {
        foreach ((float x, float z, float width, byte strength) in ((float, float, float, byte)[])[
            (-2.4f, 9f, 260f, 140), (-0.4f, 7f, 460f, 170), (1.8f, 10f, 240f, 130), (3.2f, 5f, 300f, 110),
            (-1.5f, -1.6f, 150f, 46), (1.1f, -1.8f, 220f, 34)])
        {
            Rect beam = root.Canvas(100f, 100f, facesCamera: true).Standing(x, 6.4f, z);
            Image light = beam.Image("glow").Sized(width, 2400f).At(Spot.Middle);
            light.Transform.LocalAngles = new Vector3(0f, 0f, -17f);
            light.Color = new Color(190, 255, 246) * (strength / 255f);
            light.Breathes();
        }
    }

    private static void AddLife(Transform root)
    {
        foreach ((float x, float z, int pieces) in ((float, float, int)[])[
            (-2.3f, 1.8f, 9), (-1.95f, 2.4f, 6), (2.35f, 2f, 7), (1.9f, 3f, 10), (2.8f, 3.4f, 8)])
            AddWeed(root, new(x, 0f, z), pieces);

        Particles bubbles = root.Particles("bubble", burst: 14).Standing(0f, 2f, 1.5f);
        (bubbles.Rate, bubbles.Speed, bubbles.Gravity, bubbles.Spread, bubbles.Drag) = (5f, 0.7f, -0.5f, 20f, 0.4f);
        (bubbles.Size, bubbles.MinLifetime, bubbles.MaxLifetime, bubbles.Reach) = (0.26f, 3f, 6f, new Vector3(2.4f, 2f, 1.5f));
        bubbles.PlaysWhenShown = true;

        foreach ((string kind, float x, float y, float z, float size) in ((string, float, float, float, float)[])[
            ("fish", -1.5f, 5.3f, 1.6f, 62f), ("fish", -1.9f, 4.9f, 2.4f, 44f), ("turtle", 2f, 5.3f, 6f, 110f),
            ("fish", 1.6f, 1.9f, 1.4f, 56f), ("octopus", -1.2f, 0.55f, -0.7f, 62f)])
        {
            Swing place = root.Add<Swing>("Fish").Standing(x, y, z);
            place.breeze = 5f;
            place.Canvas(100f, 100f, facesCamera: true).Image(kind).Sized(size, size).At(Spot.Middle);
        }
    }

    /// <summary>Adds a plant whose pieces each sway on the one below.</summary>
    private static void AddWeed(Transform root, Vector3 place, int pieces)
    {
        Component below = root.Add<Transform>("Weed").Standing(place.X, place.Y, place.Z);
        for (int i = 0; i < pieces; i++)
        {
            Swing piece = below.Add<Swing>("Weed").Standing(0f, i == 0 ? 0f : 0.48f, 0f, yaw: i == 0 ? place.X * 90f : 24f);
            piece.breeze = 3f;
            piece.Mesh(DeepChestForms.Weed);
            below = piece;
        }
    }
}
