namespace Kestrane.Ombrix;

/// <summary>Where a toy is hit until it opens.</summary>
public sealed class HitStage : Component
{
    private const float PUSH = 34f;
    private const float SWELL_SECONDS = 0.16f;

    /// <summary>Metres beside it that still count, and how far from its middle it is hit then.</summary>
    private const float REACH = 2.3f, FARTHEST = 0.8f;

    private const int LOWEST_NOTE = -2, HIGHEST_NOTE = 5;

    /// <summary>It comes from above the picture.</summary>
    private const float HEIGHT = 7f, FALL_SECONDS = 1f;

    [SceneData] internal StageView view = null!;

    /// <summary>Makes the next one where it will hang or stand.</summary>
    [SceneData] internal Func<HitState, PinataData, HitToy> make = null!;
    [SceneData] internal PinataParts parts = null!;

    /// <summary>Around it, when light comes out.</summary>
    [SceneData] internal Image glow = null!;

    /// <summary>What it hangs on, if it doesn't stand.</summary>
    [SceneData] internal Swing? hold;

    /// <summary>What flies off at each hit.</summary>
    [SceneData] internal Burst crumbs = Bursts.Paper;

    private HitToy toy = null!;
    private Vector3 place;

    /// <summary>Of each hit, higher and higher, and of what comes out.</summary>
    public SoundSource Knock { get; set; } = null!;
    public SoundSource Opening { get; set; } = null!;

    /// <summary>Where everything comes out in the end.</summary>
    public Transform Source => toy.Source;

    /// <summary>What falls: with its rope, if it has one.</summary>
    private Transform Falling => hold?.Transform ?? toy.Transform;

    /// <summary>The next one waits above the picture, as far gone as it is.</summary>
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

    /// <summary>Where a point of the window meets it: metres to the right of its middle, and above. Nothing far beside it.</summary>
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

    /// <summary>It swells, everything stands still, and then it is all over the place.</summary>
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
