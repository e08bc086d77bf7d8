using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>The game's main scene: the sea with the board, and the controls over it.</summary>
[Asset("Game")]
internal sealed class GameSceneLayout : SceneLayout
{
    protected override void Build(Scene scene)
    {
        Light sun = scene.Add<Light>("Sun");
        sun.Transform.Angles = new Vector3(50f, -10f, 0f);
        Camera camera = scene.Add<Camera>("Camera");
        camera.FieldOfView = 52f;

        GamePlayManager board = scene.Add(new BoardLayout(camera));
        AddWorld(scene, board.playerController.Transform, sun, camera);

        Router router = scene.AddCanvas("Canvas").Add(new HudLayout());
        router.board = board;
        router.transitions = scene.AddCanvas("Transitions", order: 1).Add(new TransitionManagerLayout());
        AddWords(board, router);
    }

    /// <summary>Shows a word for the result of each bridge.</summary>
    private static void AddWords(GamePlayManager board, Router screen)
    {
        board.OnPassed.Add(() => screen.Shout("Too long!", Weight.Remark));
        board.OnNearlyReached.Add(() => screen.Shout("So close!", Weight.Remark));
        board.OnFellShort.Add(() => screen.Shout("Hold longer!", Weight.Remark));
        board.OnHitGood.Add(() => screen.Shout("Good", Weight.Good));
        board.OnHitGreat.Add(() => screen.Shout("Great!", Weight.Great));
        board.OnHitPerfect.Add(() => screen.Shout("Perfect!", Weight.Perfect));
    }

    /// <summary>Adds places for the level's scenery.</summary>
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

        // Everything that falls off the board ends up here.
        Collider depth = sky.sea.Add<Collider>("Depth").Tagged("FailArea").Standing(0f, -0.6f, 0f);
        depth.IsTrigger = true;
        depth.Size = new Vector3(30f, 1f, 30f);
    }

    private static T AddPlace<T>(Scene scene, string piece) where T : EnvironmentAssetRender, new()
    {
        T place = scene.Add<T>(piece);
        place.SceneObject.Tag = EnvironmentAssetRender.ENV_TAG;
        place.assetId = piece;
        return place;
    }
}
