namespace Kestrane.Ombrix;

/// <summary>A toy that is made to be hit: it swings and laughs, gives way where it is hit, and shines through its seams.</summary>
internal sealed class HitToy : Component
{
    private const float BLINK_SECONDS = 0.13f, LAUGH_SECONDS = 0.55f;
    private const float PUSH = 300f;
    private const float DENT = 0.09f, DENT_REACH = 0.75f, DENT_TILT = 16f;

    /// <summary>How far the parts stand apart just before the toy opens, in metres.</summary>
    private const float GAP = 0.14f;
    private const float FLIGHT_SECONDS = 1.3f, GRAVITY = 13f, JUMP = 7f;

    /// <summary>The eyes are set into the face.</summary>
    private const float EYE_DEPTH = 0.64f;

    private static readonly Curve recoil = new((0f, 0f), (0.16f, 1f), (0.5f, -0.35f), (1f, 0f));

    [SceneData] internal Swing body = null!;
    [SceneData] internal Transform paper = null!, target = null!, eyes = null!;

    /// <summary>Everything that disappears when the toy opens.</summary>
    [SceneData] internal Transform cover = null!;

    /// <summary>The figure that jumps out of the open toy; null when there is none.</summary>
    [SceneData] internal Transform? guest;

    /// <summary>Receives the strength of the laugh, from 0 to 1.</summary>
    [SceneData] internal Action<float> laugh = null!;

    /// <summary>The light inside the toy.</summary>
    [SceneData] internal MeshView light = null!;

    /// <summary>The colour of the inside before it shines.</summary>
    [SceneData] internal Color dark = Color.White;

    /// <summary>The parts that give way to hits, and fly off at the end.</summary>
    [SceneData] internal List<Transform> shell = [];

    /// <summary>The holes appear one after the other, from half of the damage on.</summary>
    [SceneData] internal List<Transform> holes = [];

    private readonly List<Swing> limbs = [];
    private double nextBlink, laughsUntil;
    private float damage;

    /// <summary>The light around the toy, which belongs to the stage.</summary>
    public Image Glow { get; set; } = null!;

    /// <summary>The middle of the part that is hit.</summary>
    public Vector3 Middle => target.Position;

    /// <summary>The point from which the prizes come.</summary>
    public Transform Source => light.Transform;

    internal Swing AddLimb(Component parent, Mesh mesh, Vector3 place, Vector3 angles, float pace, float breeze = 2.5f)
    {
        Swing limb = parent.Add<Swing>("Limb").Standing(place.X, place.Y, place.Z);
        limb.Transform.LocalAngles = angles;
        (limb.pace, limb.calm, limb.breeze) = (pace, 2f, breeze);
        limb.Mesh(mesh);
        limbs.Add(limb);
        return limb;
    }

    /// <param name="point">The hit's position in the world. <paramref name="way"/> is its direction.</param>
    /// <param name="damage">From 0 to 1, at which the toy opens.</param>
    public void Hit(Vector3 point, Vector3 way, float damage)
    {
        Vector3 push = Vector3.Transform(way, Quaternion.Conjugate(Transform.Rotation));
        body.Push(PUSH * new Vector3(-push.Z, 0.6f * push.X, push.X));
        foreach (Swing limb in limbs)
            limb.Push(PUSH * (0.8f + Luck.NextSingle()) * new Vector3(push.Z, 0f, -push.X));

        foreach (Transform part in shell)
            Dent(part, point, way);
        laughsUntil = Clock.GameTime + LAUGH_SECONDS;
        this.Animate(0.3f, t => paper.LocalScale = new Vector3(1f + 0.07f * t, 1f - 0.12f * t, 1f + 0.07f * t), recoil);
        Shine(damage);
    }

    /// <summary>Lets light shine through the seams, from half of the damage on.</summary>
    public void Shine(float damage)
    {
        float wider = GAP * (Seams(damage) - Seams(this.damage));
        this.damage = damage;
        foreach (Transform part in shell)
            part.LocalPosition += wider * part.LocalPosition;
        light.Material.SetNumber(Material.GLOW, Seams(damage));
        light.Material.Color = Forms.Mix(dark, Color.White, Seams(damage));
        Glow.Color = new Color(255, 226, 140) * (0.9f * Seams(damage));
        for (int i = 0; i < holes.Count; i++)
            holes[i].LocalScale = new Vector3(Math.Clamp(Seams(damage) * (holes.Count + 1) - i, 0f, 1.2f));
    }

    /// <summary>Lets the shell fly away in pieces.</summary>
    public void Open()
    {
        foreach (MeshView part in cover.SceneObject.GetAllBelow<MeshView>())
            if (!shell.Exists(each => each == part.Transform || each == part.Transform.Parent))
                part.Hide();
        foreach (Transform hole in holes)
            hole.Hide();
        Glow.Hide();
        foreach (Transform part in shell)
            Throw(part);

        if (guest is { } jack)
            jack.MoveTo(jack.Position + new Vector3(0f, JUMP, 0f), FLIGHT_SECONDS / 2f, Curve.OutQuad);
    }

    public override void Update(float deltaTime)
    {
        double now = Clock.GameTime;
        if (now > nextBlink + BLINK_SECONDS)
            nextBlink = now + 0.8f + 3f * Luck.NextSingle();

        float blink = now < nextBlink ? 0f : MathF.Sin((float)(now - nextBlink) / BLINK_SECONDS * MathF.PI);
        float share = Math.Clamp((float)(laughsUntil - now) / LAUGH_SECONDS * 3f, 0f, 1f);
        eyes.LocalScale = new Vector3(1f + 0.1f * share, Math.Max(1f - Math.Max(blink, 0.86f * share), 0.1f), EYE_DEPTH);
        laugh(share);
    }

    private static float Seams(float damage) => Math.Clamp(2f * damage - 0.9f, 0f, 1f);

    private Vector3 Any() => new(Luck.NextSingle(), Luck.NextSingle(), Luck.NextSingle());

    /// <summary>Pushes a part in for good, where it is near the hit.</summary>
    private void Dent(Transform part, Vector3 point, Vector3 way)
    {
        float near = 1f - Vector3.Distance(part.Position, point) / DENT_REACH;
        if (near <= 0f)
            return;

        part.Position += way * (DENT * near);
        part.LocalAngles += DENT_TILT * near * (Any() - new Vector3(0.5f)) with { Y = 0f };
    }

    private void Throw(Transform part)
    {
        Vector3 start = part.Position, angles = part.LocalAngles, spin = 600f * Any();
        Vector3 speed = 4f * (start - Source.Position) + new Vector3(-2.5f, 3f, -1f) + new Vector3(5f, 4f, 3f) * Any();
        this.Animate(FLIGHT_SECONDS, t =>
        {
            float time = t * FLIGHT_SECONDS;
            part.Position = start + speed * time - new Vector3(0f, GRAVITY / 2f * time * time, 0f);
            part.LocalAngles = angles + spin * time;
            part.LocalScale = new Vector3(1f - t * t);
        }, Curve.Linear);
    }
}
