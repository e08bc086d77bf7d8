namespace Kestrane.Ombrix;

/// <summary>The launch pad on its island, and everything that a rocket passes on its way up.</summary>
internal sealed class RocketStageLayout : WorldLayout<RocketFlight>
{
    private const int CLOUDS = 24, NEIGHBOURS = 8;
    private const float PLANET = 90f;

    /// <summary>The corners that the camera keeps in view in any window: the rocket stands between the prize and the button.</summary>
    private static readonly Vector3[] corners = [new(-4f, 0f, 0f), new(4f, 0f, 0f), new(0f, 5.8f, 0f), new(0f, -5.8f, 0f)];

    /// <summary>The pictures that the rocket passes, with their heights.</summary>
    private static readonly (string Picture, float Height, float Side, float Size)[] passers =
    [
        ("balloon", 11.5f, -2.4f, 0.9f), ("eagle", 17f, 2.5f, 1.3f), ("Cards/card_4_3", 31f, -2.5f, 1.2f), ("Cards/card_8_4", 58f, 2.5f, 1.4f),
    ];

    /// <summary>The pictures in space. Golden ones stay on the right, because on the left they would pass behind the coin.</summary>
    private static readonly (string Picture, float Size)[] neighbours =
        [("Cards/card_8_7", 1.2f), ("Cards/card_8_6", 2f), ("Cards/card_8_3", 1.2f), ("Cards/card_8_1", 1.9f)];

    protected override void Build(Transform root, RocketFlight flight)
    {
        StageView stage = flight.stage = root.Stage(Stages.Events, Skies.Day, RocketFlight.PITCH_ON_PAD, fieldOfView: 36f, corners);
        flight.focus = root.Add<Transform>("Focus");
        flight.frame = flight.focus.Add<Transform>("Frame");
        foreach (Transform corner in stage.view.Targets)
            corner.SetParent(flight.frame, keepWorldPose: false);
        stage.sky.Transform.SetParent(flight.focus, keepWorldPose: false);

        flight.lift = root.Add<Transform>("Lift").Standing(0f, RocketForms.PAD_HEIGHT, 0f);
        flight.rocketMovable = flight.lift.With<Movable>();
        flight.body = flight.lift.Add<Transform>("Body");
        flight.smoke = root.Add<Smoke>();
        flight.effects = root.Add<TimeBasedExecutionManager>();
        AddWay(root, flight);

        flight.planet = flight.focus.Add<Transform>("Planet").Hidden();
        MeshView planet = flight.planet.Mesh(RocketForms.Planet(PLANET));
        planet.Material.SetNumber(Material.GLOW, 0.3f);
        planet.Material.SetColor(Material.FOG_COLOR, new Color(44, 138, 240));

        // The planet's atmosphere, which glows over its edge.
        Image air = flight.planet.Canvas(7600f, 2400f, facesCamera: true).Standing(0f, -1f, 12f).Image("glow").Fill();
        air.Color = new Color(90, 190, 255, 190);
        AddSounds(root, flight);
    }

    private static void AddSounds(Transform root, RocketFlight flight)
    {
        flight.ignition = root.Sound("ignition");
        flight.wind = root.Sound("whoosh");
        flight.rattle = root.Sound("creak");
        flight.sputter = root.Sound("sputter");
        flight.bang = root.Sound("firework");
    }

    /// <summary>Adds clouds before and behind the rocket's path. They are thickest where the day ends.</summary>
    private static void AddWay(Transform root, RocketFlight flight)
    {
        Random random = new(11);
        for (int i = 0; i < CLOUDS; i++)
        {
            bool isNear = i % 4 == 3;
            float side = (i % 2 == 0 ? 1f : -1f) * (isNear ? 3f : 2.2f + 3.6f * random.NextSingle());
            MeshView cloud = root.Mesh(RocketForms.Clouds[i % RocketForms.Clouds.Count])
                .Standing(side, 8f + 40f * i / CLOUDS, isNear ? -3f : 2.6f + 12f * random.NextSingle());
            cloud.SetScale(isNear ? 0.6f : 0.8f + 0.7f * random.NextSingle());
            cloud.Material.SetNumber(Material.GLOW, 0.5f);
        }

        foreach ((string picture, float height, float side, float size) in passers)
            AddPicture(root, picture, size).Standing(side, height, 1.4f);

        // The pictures repeat, because the length of the flight is unknown.
        const float GAP = 4.6f;
        for (int i = 0; i < NEIGHBOURS; i++)
        {
            (string picture, float size) = neighbours[i % neighbours.Length];
            Vector3 place = new((i % 2 == 0 ? -1f : 1f) * (3.1f + 0.3f * (i % 3)), RocketFlight.SPACE - 6f + GAP * i, 2f + i % 3);
            flight.neighbours.Add((AddPicture(root, picture, size), place, GAP * NEIGHBOURS));
        }
    }

    private static Rect AddPicture(Transform root, string picture, float size)
    {
        Rect canvas = root.Canvas(100f * size, 100f * size, facesCamera: true);
        canvas.Image(picture).Fill().KeepsAspect = true;
        return canvas;
    }
}
