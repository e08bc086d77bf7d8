/*
 * Builds the evening beach where the donkey is hit, and hands the pieces that the game works with
 * to the shared HitStage: view, rope, parts, glow and the factory for each toy. Build sets up the
 * scenery first, then the rope, because the factory hangs each donkey on stage.hold when it is
 * called. Depth grows with z, from the donkey at 0 to the moon at 88.
 */
namespace Kestrane.Ombrix;

/// <summary>A beach in the evening, under lanterns. The donkey hangs before the moon.</summary>
internal sealed class FeastStageLayout : WorldLayout<HitStage>
{
    /// <summary>
    /// The rope's pivot stands at HEIGHT + ROPE = 7.8, so that its lower end and the donkey come to
    /// 3.6.
    /// </summary>
    private const float ROPE = 4.2f, HEIGHT = 3.6f;
    private const int STREAKS = 15;

    private static readonly Vector3[] corners =
        [new(-1.85f, 0f, 0f), new(1.85f, 0f, 0f), new(0f, -0.7f, 0f), new(0f, 6.4f, 0f)];

    /// <summary>The lit windows of houses on the other islands.</summary>
    private static readonly (float, float, float)[] windows = [(-6.5f, 1f, 33.4f), (-6.1f, 1f, 33.4f), (8.2f, 0.9f, 49f)];

    private static readonly SkyLook evening = Skies.Dusk with
    {
        Sea = new Color(40, 40, 132),
        Shallows = new Color(112, 96, 214),
        Sky = new Color(20, 16, 88),
        Haze = new Color(104, 56, 166),
        Sun = new Color(255, 226, 190),
        Shade = new Color(226, 200, 232),
        Stars = 0.7f,
    };

    protected override void Build(Transform root, HitStage stage)
    {
        stage.view = root.Stage(Stages.Events, evening, pitch: -3f, fieldOfView: 30f, corners);
        AddMoon(root);
        AddMoonlight(root);
        root.Mesh(DonkeyForms.Beach());
        root.Mesh(DonkeyForms.Isle).Standing(-7f, -0.6f, 36f);
        root.Mesh(DonkeyForms.Isle).Standing(9f, -0.8f, 52f, yaw: 70f);
        // Each window lies just in front of its isle, at 33.4 against 36 and 49 against 52, so an
        // isle and its windows have to be moved together.
        foreach ((float x, float y, float z) in windows)
            AddWindow(root, new(x, y, z));

        // Both strings leave the picture at its top, so that their ends aren't seen in a wide window either.
        root.Mesh(DonkeyForms.Flags(10f, 1.64f, 23)).Standing(0f, 6.84f, 0.7f);
        AddLanterns(root, new(-0.4f, 8.7f, 2.6f), 14.3f, 4.7f, 15);

        stage.hold = root.Add<Swing>("Rope").Standing(0f, HEIGHT + ROPE, 0f);
        (stage.hold.pace, stage.hold.calm, stage.hold.breeze) = (0.55f, 0.8f, 0.5f);
        stage.hold.Mesh(DonkeyForms.Rope(ROPE)).Standing(0f, -ROPE, 0f);
        stage.parts = new PinataParts(
            Colors: 6, DonkeyForms.Hairs.Count, DonkeyForms.Heads.Count, DonkeyForms.Tails.Count, IsRandom: true);
        // The donkey is a child of the swinging rope, not of the root, so it moves with it; -ROPE
        // puts it at the lower end.
        stage.make = (state, look) => stage.hold.Add(new DonkeyLayout(look, state.IsLast)).Standing(0.1f, -ROPE, 0f, yaw: 216f)
            .Dyed(state, look, 0f, 360f, 0f, 190f, 270f, 130f, 320f, 75f);
        stage.glow = root.Canvas(100f, 100f, facesCamera: true).Standing(0f, HEIGHT - 0.5f, 3.4f)
            .Image("glow").Sized(860f, 860f).At(Spot.Middle);
    }

    private static void AddWindow(Transform root, Vector3 place) => root.Canvas(100f, 100f, facesCamera: true)
        .Standing(place.X, place.Y, place.Z).Image("glow").Sized(120f, 120f).At(Spot.Middle).Color = new Color(255, 206, 110);

    private static void AddMoon(Transform root)
    {
        Rect sky = root.Canvas(100f, 100f, facesCamera: true).Standing(0f, 14f, 88f);
        sky.Image("glow").Sized(7000f, 7000f).At(Spot.Middle).Color = new Color(255, 130, 180, 190);
        sky.Image("glow").Sized(4600f, 4600f).At(Spot.Middle).Color = new Color(255, 226, 190, 230);
        sky.Image("dot").Sized(2500f, 2500f).At(Spot.Middle).Color = new Color(255, 232, 178);
        // The spots have to stay within the disc's radius of 1250. The one at (-620, 420) reaches
        // farthest, to about 749 + 210 = 959.
        foreach ((float x, float y, float size) in ((float, float, float)[])[
            (-620f, 420f, 420f), (380f, -560f, 560f), (640f, 380f, 260f), (-420f, -300f, 220f)])
            sky.Image("dot").Sized(size, size).At(Spot.Middle, x, y).Color = new Color(250, 214, 156);
    }

    private static void AddMoonlight(Transform root)
    {
        for (int i = 0; i < STREAKS; i++)
        {
            // Each streak is 1.2 times as far away as the one before, from 3.4 to about 43.7 at i
            // = 14. The factor metre grows along, from 2.46 to about 8.5, so that far streaks
            // don't shrink to nothing. i * 5 % 4 runs through 0, 1, 2, 3 and mixes short with
            // long: width is 24 at i = 0 and 63 at i = 3.
            float away = 3.4f * MathF.Pow(1.2f, i), metre = 0.15f * (13f + away), width = 24f + 14f * (i * 5 % 4) - i;
            // i * 4 % 5 - 2 gives -2, 2, 1, 0, -1 in turn, which scatters the streaks to both
            // sides of the middle.
            Rect streak = root.Canvas(100f, 100f, facesCamera: true)
                .Standing(0.05f * metre * (i * 4 % 5 - 2f), Land.SEA_LEVEL + 0.1f, away);
            Image light = streak.Image("dot").Sized(metre * width, metre * 2.5f).At(Spot.Middle).Breathes();
            light.Color = new Color(255, 214, 190, 130);
        }
    }

    private static void AddLanterns(Transform root, Vector3 middle, float width, float sag, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // The half step puts 15 lanterns at 1/30, 3/30 and so on up to 29/30 of the string, so
            // none hangs at an end.
            Vector3 place = middle + DonkeyForms.Sagging(width, sag, (i + 0.5f) / count);
            Swing lantern = root.Add<Swing>("Lantern").Standing(place.X, place.Y, place.Z);
            lantern.breeze = 4f;
            lantern.Mesh(DonkeyForms.Lantern(i)).Material.SetNumber(Material.GLOW, 0.85f);
            lantern.Canvas(200f, 200f, facesCamera: true).Standing(0f, -0.24f, 0f).Image("glow").Sized(330f, 330f)
                .At(Spot.Middle).Color = new Color(255, 196, 110, 170);
        }
    }
}
