/*
 * Builds the sunny toy island for the jack-in-the-box, and fills the shared HitStage with its
 * view, crumbs, parts, glow and the factory for each box. The scenery stays for the whole scene,
 * while stage.make adds a new box to the root on each call.
 */
namespace Kestrane.Ombrix;

/// <summary>A sunny island full of toys. The box stands on its podium.</summary>
internal sealed class ToyStageLayout : WorldLayout<HitStage>
{
    private const float PODIUM = 1f;

    private static readonly Vector3[] corners =
        [new(-1.85f, 0f, 0f), new(1.85f, 0f, 0f), new(0f, -1f, 0f), new(0f, 6.1f, 0f)];

    protected override void Build(Transform root, HitStage stage)
    {
        stage.view = root.Stage(Stages.Events, Skies.Day, pitch: 2f, fieldOfView: 30f, corners);
        stage.crumbs = Bursts.Confetti;
        MeshView beams = root.Mesh(JackForms.Beams(70f)).Standing(0f, 4f, 70f).Turns();
        beams.Material.SetNumber(Material.GLOW, 1f);
        beams.Material.SetColor(Material.FOG_COLOR, Color.White);
        beams.Material.Color = Color.White * 0.24f;
        root.Mesh(JackForms.Toys());
        root.Mesh(JackForms.Podium);
        root.Mesh(JackForms.Lamps).Material.SetNumber(Material.GLOW, 0.9f);
        AddBalloons(root);

        stage.parts = new PinataParts(Colors: 4);
        // JackLayout takes no arguments, so the look affects a box only through Dyed. PODIUM lifts
        // it to a height of 1.
        stage.make = (state, look) => root.Add(new JackLayout()).Standing(0f, PODIUM, 0f, yaw: 202f)
            .Dyed(state, look, 36f, 60f, 0f, 80f, 285f, 150f);
        stage.glow = root.Canvas(100f, 100f, facesCamera: true).Standing(0f, 2f, 3f)
            .Image("glow").Sized(900f, 900f).At(Spot.Middle);
    }

    private static void AddBalloons(Transform root)
    {
        // Each balloon stands more than 1.85 from the middle, the half width in corners, which
        // leaves the box in clear view.
        foreach ((int index, float x, float z, float length) in ((int, float, float, float)[])[
            (0, -2.2f, 1.6f, 3.3f), (1, -2f, 2f, 4.1f), (3, -2.4f, 2.2f, 4.8f), (2, 2.1f, 1.8f, 3.6f), (4, 2.35f, 2.3f, 4.5f),
            (1, 1.95f, 2.4f, 3f)])
        {
            Swing balloon = root.Add<Swing>("Balloon").Standing(x, 0f, z);
            balloon.breeze = 2f;
            balloon.Mesh(JackForms.Balloon(index, length));
        }
    }
}
