namespace Kestrane.Ombrix;

public sealed class TrailCanvas() : WheelCanvas("trailInfoPopup")
{
    [SceneData] internal TrailGamePlay gamePlay = null!;
    [SceneData] internal Button infoButton = null!, backButton = null!;

    protected override Transform Source => gamePlay.player.Transform;
}
