namespace Kestrane.Engine.Tests.Examples;

/// <summary>The board with all views over it.</summary>
[Asset("Game")]
internal sealed class GameScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        scene.Add<Light>("Sun").Transform.Angles = new Vector3(50f, -30f, 0f);
        scene.Add<Camera>("Cameras").Background = Color.SkyBlue;

        Transform board = scene.Add<Transform>("Board");
        VirtualCamera view = board.Add<VirtualCamera>();
        view.Transform.Angles = new Vector3(35f, -45f, 0f);
        view.Targets.Add(board.Add(new MeadowLayout()).Transform);

        scene.AddCanvas("Hud").Add(new BoardHudLayout());
        scene.AddCanvas("Popups", order: 1).Add(new DailyRewardLayout()).Hidden();
    }
}
