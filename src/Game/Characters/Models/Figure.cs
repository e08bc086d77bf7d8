namespace Kestrane.Ombrix;

/// <summary>Animates the parts of a character: it breathes, blinks and looks about, watches its bridge grow, walks, cheers and falls.</summary>
internal sealed class Figure : Component
{
    /// <summary>How fast a new pose is taken: the share of the way that is left after a second is e to the minus this.</summary>
    private const float SUPPLENESS = 16f;
    private const float BLINK_SECONDS = 0.13f;
    private const float STEPS_PER_SECOND = 3.4f;

    /// <summary>How long the character hangs in the air before it falls.</summary>
    private const float SECONDS_OF_HOPE = 0.42f;
    private const float FALL = 16f;

    /// <summary>The hat starts to fall a little later.</summary>
    private const float HAT_SECONDS = 0.85f;
    private const float DEPTH = 2.6f;

    [SceneData] internal Transform body = null!, head = null!, eyes = null!, mouth = null!, hat = null!, tail = null!;
    [SceneData] internal Transform leftArm = null!, rightArm = null!, leftLeg = null!, rightLeg = null!;

    /// <summary>The animal's idle animation, from <see cref="Habits"/>, or another short one.</summary>
    [SceneData] internal Func<float, FigurePose> habit = static _ => default;

    private static readonly Curve shrugging = new((0f, 0f), (0.16f, 1.15f), (0.26f, 1f), (0.74f, 1f), (1f, 0f));
    private static readonly Curve hammering = new((0f, 0f), (0.5f, 1f), (0.62f, 1f), (0.78f, 0f), (1f, 0f));

    public readonly SceneEvent OnStep = new(), OnSplash = new(), OnLand = new();

    /// <summary>The turn during a fall, in degrees, so that the player sees the character's face.</summary>
    private float fallTurn;
    private Func<float, FigurePose> doing = null!;
    private FigurePose pose;
    private double since, nextBlink;
    private float hatHeight;
    private int steps;
    private bool isWet;

    public override void Created()
    {
        base.Created();
        hatHeight = hat.LocalPosition.Y;
        doing = Rest;
    }

    public void StandStill() => Begin(Rest);
    public void Watch() => Begin(WatchBridge);
    public void Wait() => Begin(HoldBreath);
    public void Go() => Begin(Walk);
    public void Stagger() => Begin(Panic);
    public void Cheer() => Begin(Jump);
    public void Nod() => Begin(WatchReel);
    public void Arrive() => Begin(Hop);
    public void Drop() => Begin(Fall);
    public void FallToItsLeft() => fallTurn = 135f;
    public void FallToItsRight() => fallTurn = 45f;
    public void ComeBack() => Begin(Return);
    public void Wave() => Begin(Greet);

    /// <summary>Plays the animal's idle animation once.</summary>
    public void ShowHabit() => Begin(FollowHabit);

    /// <summary>Shows its empty hands once, when the player has guessed wrong.</summary>
    public void Shrug() => Begin(ShowEmptyHands);

    /// <summary>The character hammers with the right hand on something before it.</summary>
    public void Hammer() => Begin(Strike);

    public override void Update(float deltaTime)
    {
        float time = (float)(Clock.GameTime - since);
        FigurePose wanted = doing(time);

        // Falling follows the pose exactly; all other motions are smoothed.
        float share = 1f - MathF.Exp(-SUPPLENESS * deltaTime);
        pose = FigurePose.Lerp(pose, wanted, share) with { Lift = wanted.Lift, Hat = wanted.Hat };
        Take(pose, MathF.Max(pose.Lids, Blink()));
    }

    private void Begin(Func<float, FigurePose> next)
    {
        doing = next;
        since = Clock.GameTime;
        steps = 0;
        isWet = false;
    }

    private float Blink()
    {
        double now = Clock.GameTime;
        if (now > nextBlink + BLINK_SECONDS)
            nextBlink = now + 0.6f + 3.4f * Luck.NextSingle();

        return now < nextBlink ? 0f : MathF.Sin((float)(now - nextBlink) / BLINK_SECONDS * MathF.PI);
    }

    private void Take(in FigurePose now, float blink)
    {
        body.LocalPosition = new Vector3(0f, now.Lift, 0f);
        body.LocalScale = new Vector3(1f + 0.5f * now.Squash, 1f - now.Squash, 1f + 0.5f * now.Squash);
        body.LocalAngles = new Vector3(now.Lean, now.Turn, now.Tilt);
        head.LocalAngles = new Vector3(now.HeadPitch, now.HeadYaw, now.HeadRoll);
        leftArm.LocalAngles = new Vector3(-now.LeftArm, 0f, -now.ArmsOut - 12f);
        rightArm.LocalAngles = new Vector3(-now.RightArm, 0f, now.ArmsOut + now.RightArmOut + 12f);
        leftLeg.LocalAngles = new Vector3(-now.LeftLeg, 0f, 0f);
        rightLeg.LocalAngles = new Vector3(-now.RightLeg, 0f, 0f);
        eyes.LocalScale = new Vector3(1f + 0.25f * now.Eyes, Math.Max((1f + 0.4f * now.Eyes) * (1f - blink), 0.08f), 1f);
        mouth.LocalScale = new Vector3(Math.Max(now.Mouth, 0.01f));
        hat.LocalPosition = new Vector3(0f, hatHeight + now.Hat, 0f);
        tail.LocalAngles = new Vector3(0f, now.Tail, 0f);
    }

    private FigurePose Rest(float time)
    {
        float breath = MathF.Sin(time * 2.6f);

        // Now and then the character looks at the player, over the shoulder if need be.
        float toCamera = float.DegreesToRadians(135f) - MathF.Atan2(
            Vector3.Transform(Vector3.UnitZ, Transform.Rotation).X, Vector3.Transform(Vector3.UnitZ, Transform.Rotation).Z);
        float glance = MathF.Sin(time * 0.9f) > -0.2f ? 1f : 0f;
        float yaw = float.RadiansToDegrees(MathF.IEEERemainder(toCamera, MathF.Tau)) * glance;
        return new FigurePose
        {
            Squash = 0.018f * breath,
            ArmsOut = 5f * breath,
            Turn = yaw * 0.35f,
            HeadYaw = Math.Clamp(yaw * 0.6f, -70f, 70f),
            HeadRoll = 5f * MathF.Sin(time * 0.7f),
            Tail = 22f * MathF.Sin(time * 3.1f),
        };
    }

    /// <summary>The longer the bridge, the higher the character looks.</summary>
    private FigurePose WatchBridge(float time) => new()
    {
        HeadPitch = -Math.Min(time * 34f, 46f),
        Lean = -Math.Min(time * 6f, 8f),
        LeftArm = 70f + 16f * MathF.Sin(time * 22f),
        RightArm = 70f + 16f * MathF.Sin(time * 22f + 2f),
        Squash = 0.03f * MathF.Sin(time * 22f),
        Mouth = Math.Min(time * 0.5f, 0.6f),
        Eyes = 0.4f,
        Tail = 14f * MathF.Sin(time * 16f),
    };

    private FigurePose HoldBreath(float time) => new()
    {
        HeadPitch = Math.Min(-40f + time * 130f, 8f),
        Lean = 10f,
        LeftArm = 34f,
        RightArm = 34f,
        ArmsOut = 18f,
        Squash = 0.05f,
        Eyes = 0.8f,
    };

    private FigurePose Walk(float time)
    {
        float phase = time * STEPS_PER_SECOND * MathF.PI, swing = MathF.Sin(phase);
        int step = (int)(time * STEPS_PER_SECOND + 0.5f);
        if (step > steps)
        {
            steps = step;
            OnStep.Raise();
        }

        return new FigurePose
        {
            Lift = 0.07f * MathF.Abs(MathF.Cos(phase)),
            Lean = 9f,
            Tilt = 5f * swing,
            LeftArm = 52f * swing,
            RightArm = -52f * swing,
            LeftLeg = -46f * swing,
            RightLeg = 46f * swing,
            Mouth = 0.5f,
            HeadRoll = -4f * swing,
            Tail = 30f * swing,
        };
    }

    /// <summary>The character puts its hands together and waits for the result.</summary>
    private FigurePose WatchReel(float time) => new()
    {
        HeadPitch = 14f * MathF.Max(0f, 1f - time * 2f) * MathF.Sin(time * 18f) + 6f,
        HeadRoll = 8f * MathF.Sin(time * 2.2f),
        Lean = 10f,
        LeftArm = 74f,
        RightArm = 74f,
        ArmsOut = -22f + 6f * MathF.Sin(time * 15f),
        Lift = 0.02f * MathF.Abs(MathF.Sin(time * 9f)),
        Eyes = 0.5f,
        Tail = 34f * MathF.Sin(time * 9f),
    };

    /// <summary>The character hops onto the pillar.</summary>
    private FigurePose Hop(float time)
    {
        const float SECONDS = 0.32f;
        if (time > SECONDS * 2.5f)
            return Rest(time - SECONDS * 2.5f);

        float height = time < SECONDS ? MathF.Sin(time / SECONDS * MathF.PI) : 0f;
        float landed = Math.Max(0f, time - SECONDS) / (SECONDS * 1.5f);
        return new FigurePose
        {
            Lift = 0.34f * height,
            Squash = time < SECONDS ? -0.12f * height : 0.16f * (1f - landed) * MathF.Cos(landed * 9f),
            LeftArm = 120f * height,
            RightArm = 120f * height,
            ArmsOut = 30f * height,
            Mouth = 0.7f * (1f - landed),
            Hat = 0.06f * height,
        };
    }

    private FigurePose Jump(float time)
    {
        const float SECONDS = 1.5f;
        if (time > SECONDS)
            return WatchReel(time - SECONDS);

        float height = MathF.Abs(MathF.Sin(time * 7.5f)) * (1f - time / SECONDS);
        return new FigurePose
        {
            Lift = 0.42f * height,
            Squash = 0.10f * (0.4f - height),
            ArmsOut = 140f + 14f * MathF.Sin(time * 24f),
            Mouth = 1f,
            HeadPitch = -12f,
            Hat = 0.10f * height,
            Tail = 40f * MathF.Sin(time * 18f),
        };
    }

    /// <summary>The character notices that the bridge ends too early.</summary>
    private FigurePose Panic(float time) => new()
    {
        Lean = 20f * MathF.Sin(time * 13f),
        LeftArm = 180f + 100f * MathF.Sin(time * 21f),
        RightArm = 180f + 100f * MathF.Cos(time * 21f),
        ArmsOut = 40f,
        Mouth = 1f,
        Eyes = 1f,
        Tail = 50f * MathF.Sin(time * 25f),
    };

    private FigurePose Fall(float time)
    {
        float fallen = Math.Max(0f, time - SECONDS_OF_HOPE), hatFallen = Math.Max(0f, time - HAT_SECONDS);
        float depth = 0.5f * FALL * fallen * fallen, hatDepth = 0.5f * FALL * hatFallen * hatFallen;
        if (depth > PillarLayout.HEIGHT && !isWet)
        {
            isWet = true;
            OnSplash.Raise();
        }

        float lift = -Math.Min(depth, DEPTH);
        return Panic(time) with
        {
            Lean = 0f,
            Turn = fallTurn,
            LeftLeg = 40f * MathF.Sin(time * 24f),
            RightLeg = -40f * MathF.Sin(time * 24f),
            Lift = lift,
            Hat = -lift - Math.Min(hatDepth, DEPTH),
        };
    }

    /// <summary>The character drops in from above, bounces, and shakes off the water.</summary>
    private FigurePose Return(float time)
    {
        const float DROP = 0.3f;
        float height = time < DROP ? 3f * (1f - time / DROP * time / DROP) : 0f;
        float after = Math.Max(0f, time - DROP), shake = Math.Max(0f, 1f - after / 0.7f);
        if (time >= DROP && !isWet)
        {
            isWet = true;
            OnLand.Raise();
        }

        return new FigurePose
        {
            Lift = height,
            Squash = time < DROP ? -0.15f : 0.28f * shake * MathF.Cos(after * 20f),
            HeadRoll = 24f * shake * MathF.Sin(after * 34f),
            ArmsOut = time < DROP ? 80f : 40f * shake,
            Tail = 60f * shake * MathF.Sin(after * 34f),
            Eyes = -0.6f * shake,
            Hat = 0.2f * Math.Min(height, 1f),
        };
    }

    private FigurePose Greet(float time) => new()
    {
        RightArm = 20f,
        RightArmOut = 98f + 28f * MathF.Sin(time * 11f),
        ArmsOut = 6f,
        Tilt = 6f,
        HeadRoll = 14f + 3f * MathF.Sin(time * 5.5f),
        Lift = 0.03f * MathF.Abs(MathF.Sin(time * 5.5f)),
        Mouth = 0.8f,
        Tail = 30f * MathF.Sin(time * 9f),
    };

    private FigurePose ShowEmptyHands(float time)
    {
        const float SECONDS = 1.4f;
        FigurePose shrug = new() { LeftArm = 62f, RightArm = 62f, ArmsOut = 64f, HeadPitch = -6f, HeadRoll = 17f, Squash = -0.05f };
        return time > SECONDS ? Rest(time - SECONDS) : FigurePose.Lerp(Rest(time), shrug, shrugging.At(time / SECONDS));
    }

    private FigurePose FollowHabit(float time) =>
        time < Habits.SECONDS ? habit(time / Habits.SECONDS) : Rest(time - Habits.SECONDS);

    private static FigurePose Strike(float time)
    {
        const float SECONDS = 0.62f;
        float raised = hammering.At(time / SECONDS % 1f);
        return new FigurePose
        {
            RightArm = 48f + 112f * raised,
            RightArmOut = 16f * raised,
            LeftArm = 44f,
            Lean = 14f - 16f * raised,
            HeadPitch = 10f - 8f * raised,
            Squash = 0.05f - 0.07f * raised,
            Mouth = 0.3f * raised,
            Tail = 20f * MathF.Sin(time * MathF.Tau / SECONDS),
        };
    }
}
