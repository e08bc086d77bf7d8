using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The game's main scene: the sea with the board, and over it whatever the player can press.</summary>
[Asset("Game")]
internal sealed class GameSceneLayout : SceneLayout
{
    private const float YAW = -45f;
    private const float PITCH = 27f;

    protected override void Build(Scene scene)
    {
        Light sun = scene.Add<Light>("Sun");
        sun.Transform.Angles = new Vector3(50f, -10f, 0f);
        Camera camera = scene.Add<Camera>("Camera");
        camera.FieldOfView = 52f;

        PlayerController player = AddPlayer(scene);
        AddBoard(scene, player);
        AddWorld(scene, player.Transform, sun, camera);
        scene.AddCanvas("Canvas").Add(new HudLayout());
        scene.AddCanvas("Transitions", order: 1).Add(new TransitionManagerLayout());
    }

    /// <summary>Places for the scenery of the level.</summary>
    private static void AddWorld(Scene scene, Transform player, Light sun, Camera camera)
    {
        EnvironmentRenderSkyBox sky = AddPlace<EnvironmentRenderSkyBox>(scene, "sky");
        (sky.middle, sky.sun, sky.view) = (player, sun, camera);
        sky.sky = sky.Sky();
        sky.sea = sky.Sea();
        foreach (string piece in (string[])["surroundings", "air"])
        {
            EnvironmentRenderSceneObject place = AddPlace<EnvironmentRenderSceneObject>(scene, piece);
            place.parent = place.Transform;
        }

        scene.Add<JumpingFish>().middle = player;
    }

    private static T AddPlace<T>(Scene scene, string piece) where T : EnvironmentAssetRender, new()
    {
        T place = scene.Add<T>(piece);
        place.SceneObject.Tag = EnvironmentAssetRender.ENV_TAG;
        place.assetId = piece;
        return place;
    }

    private static void AddBoard(Scene scene, PlayerController player)
    {
        GamePlayManager board = scene.Add<GamePlayManager>("Board");
        board.SceneObject.Tag = "GamePlayManager";
        board.playerController = player;
        board.pillarManager = board.Add<PillarManager>("Pillars");
        board.SpawnObject = new BridgeLayout();
        board.releaseSound = board.Sound("release");
        board.firstPillarPosition = new Vector3(0f, PillarLayout.HEIGHT, 0f);
        board.bridgeLengthOffset = 0.75f;
        board.perfectDistance = 0.2f;
        board.greatDistance = 0.45f;
        board.goodDistance = 1f;
        board.reviveDelay = 1.2f;
        board.delayBeforeRun = 0.4f;
        board.jumpingAnimationDelay = 0.3f;
        board.gameStartDelay = 1f;
        board.vcam1 = AddView(scene, player);
        board.vcam2 = AddView(scene, player);
        board.OnHitGood.Add(player.OnHitGood.Raise);
        board.OnHitGreat.Add(player.OnHitGreat.Raise);
        board.OnHitPerfect.Add(player.OnHitPerfect.Raise);
        board.OnFail.Add(board.Sound("fail").Play);
        BoardView feeling = board.With<BoardView>();
        feeling.views = [board.vcam1, board.vcam2];
        board.OnHitPerfect.Add(() => feeling.ComeCloser(0.4f));
        board.OnHitGreat.Add(() => feeling.ComeCloser(0.2f));
        board.OnBridgeDropped += () => feeling.Shake(0.35f);
    }

    private static PlayerController AddPlayer(Scene scene)
    {
        PlayerController player = scene.Add<PlayerController>("Player").Standing(0f, PillarLayout.HEIGHT, 0f);
        player.moveSpeed = 4f;
        player.rotationSpeed = 360f;
        player.rotatables = player.Add<Transform>("Direction");
        player.rotatables.Add<CharacterManager>("Character").SceneObject.Tag = "CharacterManager";
        Collider body = player.With<Collider>();
        body.IsTrigger = true;
        body.Size = new Vector3(0.4f);
        return player;
    }

    private static VirtualCamera AddView(Scene scene, PlayerController player)
    {
        VirtualCamera view = scene.Add<VirtualCamera>("View");
        view.Transform.Angles = new Vector3(PITCH, YAW, 0f);
        view.Targets.Add(player.Transform);
        view.Targets.Add(player.Transform);
        view.Margin = 1.7f;
        return view;
    }
}
