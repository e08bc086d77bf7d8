namespace Kestrane.Ombrix;

/// <summary>The light on a pillar that a bridge has reached. The better the grade, the more light.</summary>
internal sealed class GradeLayout(PillarScript pillar) : WorldLayout<Animator>
{
    private const float SECONDS = 1.2f;
    private const int RAYS = 12;

    private static readonly Color clear = new(255, 255, 255, 0);
    private static readonly Mesh ring = new Mesh().Lathe(
        36, (0.60f, 0.03f, clear), (0.78f, 0.05f, Color.White), (0.88f, 0.05f, Color.White), (0.96f, 0.03f, clear));

    /// <summary>Fine rays that fade upwards.</summary>
    private static readonly Mesh rays = new Mesh().Around(
        new Mesh().Lathe(5, (0.035f, 0f, new Color(255, 255, 255, 220)), (0.012f, 2.2f, clear)), RAYS, 0.78f, 0f, tilt: 7f);

    protected override void Build(Transform root, Animator motion)
    {
        MeshView first = Light(root, ring), second = Light(root, ring), column = Light(root, rays);
        Particles stars = Sparks(root, "star", 0.26f), sparks = Sparks(root, "spark", 0.2f);
        sparks.IsGlowing = true;

        motion.State("Nothing", 0f);
        AnimatorState Grade(string name, Color color, int burst) => motion.State(name, SECONDS)
            .At(0f, () => Begin(burst))
            .Track(t => Spread(first, color, t * 2f, 0.9f));

        AnimatorState good = Grade("Good", Color.White, 0);
        AnimatorState great = Grade("Great", Look.Leaf, 5).Track(t => Spread(second, Look.Leaf, t * 2f - 0.3f, 1.3f));
        AnimatorState perfect = Grade("Perfect", Look.Gold, 12)
            .Track(t => Spread(second, Color.White, t * 2f - 0.3f, 1.8f))
            .Track(t => Shine(column, t));

        void Begin(int burst)
        {
            first.Material.Color = second.Material.Color = column.Material.Color = clear;
            (stars.Burst, sparks.Burst) = (burst, burst * 2);
            stars.Play();
            sparks.Play();
        }

        Answer(pillar.OnHitGood, good, root.Sound("good"));
        Answer(pillar.OnHitGreat, great, root.Sound("great"));
        SoundSource best = root.Sound("perfect");
        Answer(pillar.OnHitPerfect, perfect, best);
        Answer(pillar.OnHitBeforeAutoPlayAvailable, perfect, best);
        Answer(pillar.OnHitPerfectWhileAutoPlayOn, perfect, best);
    }

    private static void Answer(SceneEvent grade, AnimatorState look, SoundSource sound)
    {
        grade.Add(look.Play);
        grade.Add(sound.Play);
    }

    private static MeshView Light(Transform root, Mesh form)
    {
        MeshView light = root.Mesh(form);
        light.Material.SetNumber(Material.GLOW, 1f);
        light.Material.Color = clear;
        return light;
    }

    private static Particles Sparks(Transform root, string picture, float size)
    {
        Particles sparks = root.Particles(picture, burst: 0).Standing(0f, 0.3f, 0f);
        (sparks.Size, sparks.Speed, sparks.Spread, sparks.Gravity) = (size, 4.2f, 55f, 7f);
        return sparks;
    }

    private static void Spread(MeshView light, Color color, float t, float reach)
    {
        t = Math.Clamp(t, 0f, 1f);
        float size = 0.5f + reach * Curve.OutQuad.At(t);
        light.Transform.LocalScale = new Vector3(size, 1f, size);
        light.Material.Color = new Color(color, t is 0f or 1f ? 0 : (int)(250f * (1f - t)));
    }

    private static void Shine(MeshView column, float t)
    {
        float strength = t < 0.1f ? t / 0.1f : 1f - (t - 0.1f) / 0.9f;
        column.Transform.LocalScale = new Vector3(1f, 0.4f + 0.6f * Curve.OutQuad.At(t), 1f);
        column.Transform.LocalAngles = new Vector3(0f, 40f * t, 0f);
        column.Material.Color = new Color(Look.Gold, (int)(254f * strength));
    }
}
