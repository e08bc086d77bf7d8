using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The board with its character and cameras, and all its measures. Lengths are in metres, times in seconds.</summary>
internal sealed class BoardLayout(Camera camera) : WorldLayout<GamePlayManager>
{
    private const float HELP_RADIUS = 0.56f;
    private static readonly Vector3 viewAngles = new(27f, -45f, 0f);

    protected override void Build(Transform root, GamePlayManager board)
    {
        root.SceneObject.Tag = "GamePlayManager";
        board.playerController = AddPlayer(root);
        board.pillarManager = root.Add<PillarManager>("Pillars");
        board.SpawnObject = new BridgeLayout();
        board.releaseSound = root.Sound("release");
        board.firstPillarPosition = new Vector3(0f, PillarLayout.HEIGHT, 0f);

        // A bridge of full length is too long by the distance from its beginning to the middle of its pillar.
        board.bridgeLengthOffset = PillarLayout.BRIDGE_START;

        // Only the piece that ends at the middle is perfect, and those beside it are great.
        (board.perfectDistance, board.greatDistance, board.goodDistance) = (0.08f, 0.25f, 1f);
        board.closeDistance = 0.95f;

        board.gameStartDelay = 0.5f;
        board.delayBeforeRun = 0.25f;
        board.jumpingAnimationDelay = 0.1f;
        board.reviveDelay = 1.2f;
        AddView(root, board);

        PlayerController player = board.playerController;
        board.OnHitGood.Add(player.OnHitGood.Raise);
        board.OnHitGreat.Add(player.OnHitGreat.Raise);
        board.OnHitPerfect.Add(player.OnHitPerfect.Raise);
        board.OnFail.Add(root.Sound("fail").Play);

        Vibrations hand = root.With<Vibrations>();
        board.OnHitPerfect.Add(hand.HapticVibrationSuccess);
        board.OnFail.Add(hand.HapticVibrationFailure);
    }

    private static PlayerController AddPlayer(Transform root)
    {
        PlayerController player = root.Add<PlayerController>("Player").Standing(0f, PillarLayout.HEIGHT, 0f);
        (player.moveSpeed, player.rotationSpeed) = (5f, 450f);
        player.rotatables = player.Add<Transform>("Direction");
        player.rotatables.Add<CharacterManager>("Character").SceneObject.Tag = "CharacterManager";

        // Pillars detect the character by this collider.
        Collider body = player.With<Collider>();
        body.IsTrigger = true;
        body.Size = new Vector3(0.4f);
        AddHelp(player);
        return player;
    }

    /// <summary>Light around the character's feet, while the board helps with the bridge and waits for it.</summary>
    private static void AddHelp(PlayerController player)
    {
        MeshView ring = player.Mesh(new Mesh().Lathe(40, (HELP_RADIUS, 0.02f, Paint.Gold), (HELP_RADIUS, 0.1f, Paint.Gold),
            (HELP_RADIUS - 0.1f, 0.1f, Paint.Light), (HELP_RADIUS - 0.1f, 0.02f, Paint.Light))).Hidden();
        ring.Material.SetNumber(Material.GLOW, 1f);
        ring.With<Animator>().State("Pulse", 1.2f).Loop()
            .Track(t => ring.Transform.LocalScale = new Vector3(1f + 0.08f * MathF.Sin(t * MathF.Tau)), Curve.Linear);

        Particles sparks = ring.Particles("spark", burst: 0);
        (sparks.PlaysWhenShown, sparks.Rate, sparks.Reach) = (true, 7f, new(HELP_RADIUS, 0f, HELP_RADIUS));
        (sparks.Speed, sparks.Spread, sparks.Size, sparks.Gravity, sparks.Color) = (0.9f, 12f, 0.16f, 0f, Paint.Light);
        player.OnBabyStep.Add(ring.Show);
        player.OnBabyStepClose.Add(ring.Hide);
        player.OnStartMoving.Add(ring.Hide);
    }

    private void AddView(Transform root, GamePlayManager board)
    {
        BoardView way = root.With<BoardView>();
        way.player = board.playerController.Transform;
        way.focus = root.Add<Transform>("Focus").Standing(0f, PillarLayout.HEIGHT, 0f);

        // Keeps space for the buttons: towards the camera for those below, and in wide windows also to the side, where they reach up beside the
        // pillars.
        way.room = way.focus.Add<Transform>("Room");
        (way.roomInSlim, way.roomInWide) = (new(2.2f, 0f, -1.3f), new(4.4f, 0f, 1.8f));

        // Keeps space beside the character for the left column of badges.
        Transform badges = way.focus.Add<Transform>("Badges").Standing(-0.4f, 0f, -0.4f);
        (board.vcam1, board.vcam2) = (AddView(root, way, badges), AddView(root, way, badges));

        CameraFeel feeling = camera.Feel();
        board.OnBridgeDropped += () => feeling.Shake(0.35f);
        board.OnHitGreat.Add(() => feeling.ComeCloser(0.2f));
        board.OnHitPerfect.Add(() => feeling.ComeCloser(0.4f));
    }

    private static VirtualCamera AddView(Transform root, BoardView way, Transform badges)
    {
        VirtualCamera view = root.Add<VirtualCamera>("View");
        view.Transform.Angles = viewAngles;
        view.Margin = 1.7f;
        view.Targets.AddRange([way.focus, way.focus, way.room, badges]);
        return view;
    }
}
