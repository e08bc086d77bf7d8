using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>What is seen from the opening of the window until the board is there.</summary>
[Asset("StartingScene")]
internal sealed class StartingScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        scene.Add<Camera>("Camera").Background = new Color(46, 155, 230);
        LoginManager login = scene.AddCanvas("Loading").Add(new LoginLayout());

        GameManager manager = scene.Add<GameManager>();
        manager.gameConfig = manager.Host.Assets.Load<GameConfig>("GameConfig").Result!;
        manager.loginManager = login;
    }
}
