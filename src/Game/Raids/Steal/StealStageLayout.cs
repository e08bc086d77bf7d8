/*
 * Builds the night scene and hands StealStage the view, hammock, thief and sack that its methods
 * animate. The dune is centred at depth TOP, and Place sets the palms, hammock, lantern and thief
 * on its surface by their distance from that centre. No characters are built here: Show loads them
 * later and adds them to the hammock and the thief.
 */
namespace Kestrane.Ombrix;

/// <summary>A neighbour's beach at night: the sleeper behind, the thief in front, and room for chests between them.</summary>
internal sealed class StealStageLayout : WorldLayout<StealStage>
{
    private const float TOP = 5.6f;
    private const float PALMS = 2.25f, HAMMOCK = 1.35f;

    private static readonly SkyLook moonlight =
        Skies.Night with { Sun = new Color(216, 216, 250), Shade = new Color(112, 120, 192), Stars = 0.8f };

    private static readonly Vector3[] corners = [new(-2.3f, 0f, -5.1f), new(2.3f, 0f, -5.1f), new(0f, 7.6f, TOP)];

    protected override void Build(Transform root, StealStage stage)
    {
        stage.view = root.Stage(Stages.Raids, moonlight, pitch: 17f, fieldOfView: 44f, corners);
        stage.view.sun.Transform.LocalAngles = new Vector3(40f, 244f, 0f);
        root.Mesh(StealForms.Dune()).Standing(0f, 0f, TOP);
        AddMoon(root);
        AddSleeper(root, stage);

        stage.thief = Place(root, -1.62f, -4.1f);
        // When the event delivers a face, WatchOver stores it for Disturb, which skips the thief's
        // glance as long as there is none.
        GameEventListener arrival = stage.With<GameEventListener>();
        arrival._eventAssetReference = OpponentCreated.NAME;
        arrival.response.Add(stage.WatchOver);
        // As a child of the thief, the sack runs off with them in Alarm, while Fill scales it
        // alone.
        stage.sack = stage.thief.Mesh(StealForms.Sack()).Standing(0.8f, 0f, -0.15f);
    }

    /// <summary>A place on the dune's surface.</summary>
    private static Transform Place(Transform root, float x, float z) =>
        root.Add<Transform>("Place").Standing(x, StealForms.HeightOfDune(new Vector2(x, z - TOP).Length()), z);

    /// <summary>Adds the moon, and its light on the water.</summary>
    private static void AddMoon(Transform root)
    {
        Transform place = root.Add<Transform>("Moon").Standing(10.2f, 8.2f, 60f);
        place.SetScale(3.1f);
        Rect halo = place.Canvas(900f, 900f, facesCamera: true).Standing(0f, 0f, 1f);
        halo.Image("glow").Fill().Color = new Color(185, 196, 255, 150);
        Material light = place.Mesh(StealForms.Moon()).Material;
        light.SetNumber(Material.GLOW, 1f);
        light.SetColor(Material.FOG_COLOR, new Color(255, 250, 226));

        Rect path = root.Canvas(1200f, 460f, facesCamera: true).Standing(7.6f, Land.SEA_LEVEL + 2f, 34f);
        for (int i = 0; i < 11; i++)
        {
            // The remainder varies the width without randomness: for i = 1, 53 % 7 = 4 gives 0.41
            // * (260 + 240) = 205.
            float width = (0.35f + 0.06f * i) * (260f + i * 53 % 7 * 60f);
            Image glint = path.Image("glow").Sized(width, 20f + 6f * i);
            // The steps between glints grow with i, from an offset of -6 for the first to 390 for
            // the last, and the sideways shift stays within 60 either way.
            glint.At(Spot.Top, (i * 37 % 7 - 3) * 20f, 3.6f * i * (i + 1f) - 6f);
            glint.Color = new Color(222, 228, 255, 235 - i * 71 % 5 * 30);
            glint.Breathes();
        }
    }

    private static void AddSleeper(Transform root, StealStage stage)
    {
        Mesh palm = new Mesh().Add(Plants.Palm(1.5f), default, default, 1.9f);
        Place(root, -PALMS, TOP).Mesh(palm).Transform.LocalAngles = new Vector3(0f, 180f, -6f);
        Place(root, PALMS, TOP).Mesh(palm).Transform.LocalAngles = new Vector3(0f, 0f, 6f);
        foreach ((float x, float z) in ((float, float)[])[(-2.7f, 6f), (2.6f, 5.7f), (-1.7f, 6.4f), (3.1f, 6.6f)])
            Place(root, x, z).Mesh(StealForms.Tuft());

        Transform place = Place(root, 0f, TOP - 0.1f);
        // Dividing by HAMMOCK cancels the scale set below: 2.55 / 1.35 is about 1.89, which scales
        // back to 2.55, so HAMMOCK can change without moving the ends away from the palms.
        stage.hammock = place.Mesh(StealForms.Hammock((PALMS + 0.3f) / HAMMOCK)).Standing(0f, 1.35f, 0f).Transform;
        stage.hammock.SetScale(HAMMOCK);

        Transform lantern = Place(root, -1.5f, TOP - 0.9f);
        lantern.Mesh(StealForms.Lantern()).Material.SetNumber(Material.GLOW, 0.85f);
        Rect shine = lantern.Canvas(420f, 420f, facesCamera: true).Standing(0f, 0.25f, -0.2f);
        shine.Image("glow").Fill().Breathes().Color = new Color(255, 196, 90, 170);
    }
}
