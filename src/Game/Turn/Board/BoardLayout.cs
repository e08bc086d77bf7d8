using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The board with its character and cameras, and all its measures. Lengths are in metres, times in seconds.</summary>
internal sealed class BoardLayout(Camera camera) : WorldLayout<GamePlayManager>
{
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
        return player;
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
