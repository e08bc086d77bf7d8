namespace Kestrane.Ombrix;

/// <summary>What can be pressed and read over the river. It shows what it is told.</summary>
public sealed class TrailCanvas() : WheelCanvas("trailInfoPopup")
{
    [SceneData] internal TrailGamePlay gamePlay = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;

    protected override Transform Source => gamePlay.player.Transform;
}
