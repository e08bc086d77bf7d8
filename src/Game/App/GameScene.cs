using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The board, and everything that lies over it.</summary>
[Asset("Game")]
internal sealed class GameScene : SceneLayout
{
    protected override void Build(Scene scene)
    {
        scene.Add<Camera>("Cameras").Background = new Color(46, 155, 230);
        scene.AddCanvas("Canvas").Background("sky").Text("Furrowmint", Look.Shout);
    }
}
