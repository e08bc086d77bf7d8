namespace Kestrane.Ombrix;

/// <summary>The stage on which a toy is hit until it opens.</summary>
public sealed class HitStage : Component
{
    private const float PUSH = 34f;
    private const float SWELL_SECONDS = 0.16f;

    /// <summary>Metres beside the toy that still count as a hit, and the greatest distance from its middle at which such a hit lands.</summary>
    private const float REACH = 2.3f, FARTHEST = 0.8f;

    private const int LOWEST_NOTE = -2, HIGHEST_NOTE = 5;

    /// <summary>The toy falls from above the visible area.</summary>
    private const float HEIGHT = 7f, FALL_SECONDS = 1f;

    [SceneData] internal StageView view = null!;

    /// <summary>Creates the next toy in its place on the stage.</summary>
    [SceneData] internal Func<HitState, PinataData, HitToy> make = null!;
    [SceneData] internal PinataParts parts = null!;

    /// <summary>The glow around the toy when it shines.</summary>
    [SceneData] internal Image glow = null!;

    /// <summary>The rope or chain of a hanging toy; null for one that stands.</summary>
    [SceneData] internal Swing? hold;

    /// <summary>The particles that fly off at each hit.</summary>
    [SceneData] internal Burst crumbs = Bursts.Paper;

    private HitToy toy = null!;
    private Vector3 place;

    /// <summary>The sound of a hit, which rises with the damage, and of the opening.</summary>
    public SoundSource Knock { get; set; } = null!;
    public SoundSource Opening { get; set; } = null!;

    /// <summary>The point from which the prizes come.</summary>
    public Transform Source => toy.Source;

    /// <summary>The part that falls onto the stage: the toy, together with its rope if it has one.</summary>
    private Transform Falling => hold?.Transform ?? toy.Transform;

    /// <summary>Prepares the next toy above the visible area, with its current damage.</summary>
    public void Prepare(HitState state)
    {
        if (toy.Exists())
        {
            Falling.LocalPosition = place;
            toy.SceneObject.Destroy();
        }

        toy = make(state, parts.Choose(state, Host.Preferences, Luck));
        toy.Glow = glow;
        glow.Show();
        toy.Shine((float)state.Score / state.Goal);
        place = Falling.LocalPosition;
        Falling.LocalPosition = place + new Vector3(0f, HEIGHT, 0f);
    }

    public async Task LetDown()
    {
        Vector3 start = Falling.LocalPosition;
        await Falling.Animate(FALL_SECONDS, t => Falling.LocalPosition = Vector3.Lerp(start, place, t), Curve.OutBounce);
        hold?.Push(new Vector3(12f, 0f, 20f));
    }

    /// <summary>
    /// Returns the point of the toy that is seen at a point of the window, in metres to the right of the toy's middle and above it. Null when
    /// it is too far away.
    /// </summary>
    public Vector2? FindAim(Vector2 windowPoint)
    {
        (Vector3 origin, Vector3 way) = view.camera.RayThrough(windowPoint);
        Quaternion eyes = view.camera.Transform.Rotation;
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, eyes);
        Vector3 point = origin + way * (Vector3.Dot(toy.Middle - origin, ahead) / Vector3.Dot(way, ahead));
        Vector3 aside = Vector3.Transform(point - toy.Middle, Quaternion.Conjugate(eyes));
        var aim = new Vector2(aside.X, aside.Y);
        return aim.Length() > REACH ? null : aim / MathF.Max(1f, aim.Length() / FARTHEST);
    }

    /// <param name="aim">See <see cref="FindAim"/>.</param>
    public void Hit(Vector2 aim, float damage)
    {
        Quaternion eyes = view.camera.Transform.Rotation;
        Vector3 point = toy.Middle + Vector3.Transform(new Vector3(aim, -0.5f), eyes);
        Vector3 way = Vector3.Transform(Vector3.Normalize(new Vector3(-aim.X, 0f, 0.4f)), eyes);
        toy.Hit(point, way, damage);
        Knock.Note = (int)MathF.Round(float.Lerp(LOWEST_NOTE, HIGHEST_NOTE, damage));
        Knock.Play();
        Vector3 push = Vector3.Transform(way, Quaternion.Conjugate(Transform.Rotation));
        hold?.Push(PUSH * new Vector3(-push.Z, 0f, push.X));

        Transform place = this.Add<Transform>("Hit");
        place.Position = point;
        place.Burst(crumbs, 0.7f + 0.5f * damage);
        place.SceneObject.Destroy();
        view.camera.Feel().Shake(0.25f);
    }

    /// <summary>Opens the toy: it swells, time stands still for a moment, and then it bursts.</summary>
    public async Task Open()
    {
        toy.Shine(1f);
        await toy.paper.ScaleTo(1.14f, SWELL_SECONDS, Curve.OutQuad);
        await Clock.HoldStill();

        Transform place = this.Add<Transform>("Opening");
        place.Position = toy.Source.Position - 1.4f * Vector3.Transform(Vector3.UnitZ, view.camera.Transform.Rotation);
        place.Burst(Bursts.Fireworks.With!, 2f);
        place.Burst(Bursts.Confetti, 1.3f);
        place.Burst(crumbs, 1.4f);
        toy.Open();
        Opening.Play();
        hold?.Push(new Vector3(30f, 0f, 46f));
        view.camera.Feel().ComeCloser(0.4f);
        view.camera.Feel().Shake(0.5f);
    }
}
