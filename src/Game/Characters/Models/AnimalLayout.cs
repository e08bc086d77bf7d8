namespace Kestrane.Ombrix;

/// <summary>A small animal in overalls and a helmet. It looks along the z axis, and its origin is at its feet.</summary>
internal abstract class AnimalLayout(AnimalLook look) : WorldLayout<Character>
{
    private const float SIZE = 1.3f;
    private const float HIP = 0.24f;
    private const float SHOULDER = 0.56f;
    private const float NECK = 0.64f;
    private const float PORTRAIT_YAW = 160f;

    /// <summary>Portraits look up, because the camera for pictures of forms looks down.</summary>
    private static readonly Vector3 lookingUp = new(-24f, 0f, 0f);

    /// <summary>Relative to the head.</summary>
    private static readonly Vector3 mouthPlace = new(0f, 0.06f, 0.30f), helmetPlace = new(0f, 0.42f, -0.05f);

    private static readonly Color ink = new(46, 32, 48), cheek = new(255, 150, 130), tongue = new(214, 70, 84);

    private readonly Mesh torso = Torso(look), skull = Skull(look), helmet = Helmet(look), arm = Arm(look), leg = Leg(look);
    private readonly Mesh eyes = look.EyesOnTop ?? Eyes(), mouth = Forms.Ball(0.055f, 0.10f, tongue, ink, 10);

    /// <summary>The animal's head with its eyes and mouth open.</summary>
    public Picture Portrait
    {
        get
        {
            Mesh head = new Mesh().Add(skull, default).Add(eyes, EyesPlace).Add(mouth, mouthPlace, default, 1.2f).Add(helmet, helmetPlace);
            return Picture.Of(new Mesh().Add(head, new(0f, 0.4f, 0f), lookingUp), PORTRAIT_YAW);
        }
    }

    private Vector3 EyesPlace => look.EyesOnTop is null ? new(0f, 0.29f, 0f) : new(0f, 0.53f, 0.15f);

    protected override void Build(Transform root, Character character)
    {
        character.almostDoneDistance = 0.6f;
        character.almostFallDistance = 0.3f;
        character.audioSource = root.With<SoundSource>();

        Figure figure = root.With<Figure>();
        figure.habit = look.Habit;
        Transform scaled = root.Add<Transform>("Size");
        scaled.LocalScale = new Vector3(SIZE);
        Transform body = figure.body = scaled.Add<Transform>("Body");
        MeshView Part(Transform parent, Mesh mesh, Vector3 place)
        {
            MeshView part = parent.Mesh(mesh).Standing(place.X, place.Y, place.Z);
            character.meshs.Add(part);
            return part;
        }

        Part(body, torso, new(0f, HIP, 0f));
        figure.leftLeg = Part(body, leg, new(-0.10f, HIP, 0f)).Transform;
        figure.rightLeg = Part(body, leg, new(0.10f, HIP, 0f)).Transform;
        figure.leftArm = Part(body, arm, new(-0.19f, SHOULDER, 0.01f)).Transform;
        figure.rightArm = Part(body, arm, new(0.19f, SHOULDER, 0.01f)).Transform;
        figure.tail = look.Tail is { } tail ? Part(body, tail, new(0f, 0.3f, -0.14f)).Transform : body.Add<Transform>("Tail");

        figure.head = body.Add<Transform>("Head").Standing(0f, NECK, 0f);
        Part(figure.head, skull, default);
        figure.eyes = Part(figure.head, eyes, EyesPlace).Transform;
        figure.mouth = Part(figure.head, mouth, mouthPlace).Transform;
        figure.hat = Part(figure.head, helmet, helmetPlace).Transform;
        Wire(character, figure);
        AddNoises(root, figure);
    }

    private static void AddNoises(Transform root, Figure figure)
    {
        figure.OnStep.Add(root.Sound("step").Play);
        figure.OnLand.Add(root.Sound("land").Play);
        figure.OnSplash.Add(root.Sound("splash").Play);
        figure.OnSplash.Add(Splash.Drops(root, 26).Standing(0f, -PillarLayout.HEIGHT, 0f).Play);
    }

    private static void Wire(Character character, Figure figure)
    {
        character.OnStartAiming.Add(figure.Watch);
        character.OnFinishAiming.Add(figure.Wait);
        character.OnHitGreat.Add(figure.Cheer);
        character.OnHitPerfect.Add(figure.Cheer);
        character.OnHitGood.Add(figure.Nod);
        character.OnStartMoving.Add(figure.Go);
        character.OnFinishMoving.Add(figure.Arrive);
        character.OnAlmostFinishMovingFail.Add(figure.Stagger);
        character.OnFallDownLeft.Add(figure.FallToItsLeft);
        character.OnFallDownRight.Add(figure.FallToItsRight);
        character.OnFallDown.Add(figure.Drop);
        character.OnRevive.Add(figure.ComeBack);
        character.OnLevelComplete.Add(figure.StandStill);
        character.OnSocialStart.Add(figure.Nod);
        character.OnSelect.Add(figure.Cheer);
        character.OnUnlock.Add(figure.Cheer);
        character.OnRemoved.Add(character.Deactivate);
    }

    private static Mesh Torso(AnimalLook look) => new Mesh()
        .Lathe(
            20, (0f, -0.05f, look.Clothes), (0.14f, -0.03f, look.Clothes), (0.22f, 0.08f, look.Clothes), (0.215f, 0.22f, look.Clothes),
            (0.205f, 0.23f, look.Fur), (0.17f, 0.36f, look.Fur), (0.08f, 0.43f, look.Fur))
        .Add(Forms.Ball(0.13f, 0.22f, look.Clothes, segments: 12), new(0f, 0.14f, 0.10f))
        .Add(new Mesh().Box(new(0.05f, 0.26f, 0.03f), 0f, look.Clothes), new(-0.10f, 0.30f, 0.155f), new(-16f, 0f, 8f))
        .Add(new Mesh().Box(new(0.05f, 0.26f, 0.03f), 0f, look.Clothes), new(0.10f, 0.30f, 0.155f), new(-16f, 0f, -8f))
        .Add(Forms.Ball(0.025f, 0.05f, look.Helmet, segments: 8), new(-0.09f, 0.24f, 0.20f))
        .Add(Forms.Ball(0.025f, 0.05f, look.Helmet, segments: 8), new(0.09f, 0.24f, 0.20f));

    private static Mesh Skull(AnimalLook look)
    {
        Mesh skull = new Mesh()
            .Add(Forms.Ball(0.325f, 0.56f, look.Fur, segments: 24), default)
            .Add(Forms.Ball(0.15f, 0.22f, look.Belly, look.Fur, 14), new(-0.17f, 0.03f, 0.13f))
            .Add(Forms.Ball(0.15f, 0.22f, look.Belly, look.Fur, 14), new(0.17f, 0.03f, 0.13f))
            .Add(look.Snout, default)
            .Add(Forms.Ball(0.04f, 0.05f, cheek, segments: 8), new(-0.235f, 0.12f, 0.2f))
            .Add(Forms.Ball(0.04f, 0.05f, cheek, segments: 8), new(0.235f, 0.12f, 0.2f))
            .Add(look.Ear, new(-0.19f, 0.44f, 0f), new(0f, 0f, look.EarTilt))
            .Add(look.Ear, new(0.19f, 0.44f, 0f), new(0f, 0f, -look.EarTilt));
        if (look.Patches is { } color)
            foreach (float side in new[] { -1f, 1f })
                skull.Add(Forms.Ball(0.105f, 0.21f, color, segments: 12), new(side * 0.135f, 0.165f, 0.215f), new(0f, 0f, side * 16f));

        return skull;
    }

    private static Mesh Eyes()
    {
        Mesh eye = Forms.Ball(0.058f, 0.17f, ink, segments: 14).Add(Forms.Ball(0.022f, 0.045f, Color.White, segments: 8), new(0.014f, 0.095f, 0.046f))
            .Add(Forms.Ball(0.012f, 0.024f, Color.White, segments: 6), new(-0.018f, 0.045f, 0.05f));
        return new Mesh().Add(eye, new(-0.13f, -0.085f, 0.285f), new(0f, -20f, 0f)).Add(eye, new(0.13f, -0.085f, 0.285f), new(0f, 20f, 0f));
    }

    private static Mesh Helmet(AnimalLook look)
    {
        Color shine = Forms.Mix(look.Helmet, Color.White, 0.35f);
        return new Mesh()
            .Lathe(
                28, (0.28f, 0.0f, look.Helmet), (0.335f, 0.01f, look.Helmet), (0.34f, 0.035f, shine), (0.285f, 0.05f, look.Helmet),
                (0.27f, 0.12f, look.Helmet), (0.21f, 0.20f, shine), (0.11f, 0.25f, shine), (0f, 0.265f, shine))
            .Add(Forms.Ball(0.25f, 0.05f, look.Helmet, shine, 16), new(0f, 0f, 0.2f))
            .Add(Forms.Ball(0.062f, 0.11f, Color.White, Paint.Light, 12), new(0f, 0.07f, 0.255f))
            .Add(Solids.Hoop(0.062f, 0.016f, Paint.Slate, 14), new(0f, 0.062f, 0.285f));
    }

    private static Mesh Arm(AnimalLook look) => new Mesh()
        .Lathe(10, (0f, -0.27f, look.Belly), (0.055f, -0.25f, look.Belly), (0.065f, -0.2f, look.Belly),
            (0.055f, -0.17f, look.Fur), (0.05f, 0f, look.Fur), (0f, 0.04f, look.Fur));

    private static Mesh Leg(AnimalLook look) => new Mesh()
        .Lathe(10, (0.07f, -0.2f, look.Clothes), (0.08f, 0f, look.Clothes), (0f, 0.05f, look.Clothes))
        .Add(Forms.Ball(0.095f, 0.11f, ink, segments: 12), new(0f, -0.24f, 0.035f));
}
