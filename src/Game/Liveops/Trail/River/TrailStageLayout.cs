namespace Kestrane.Ombrix;

/// <summary>The river in the light of its tiles. The camera follows the player.</summary>
internal sealed class TrailStageLayout : WorldLayout<TrailGamePlay>
{
    private const float PITCH = 37f, FIELD_OF_VIEW = 38f;

    /// <summary>The corners that the camera keeps in view around the player: both banks, a place above the wheel, and twelve stones ahead.</summary>
    private static readonly Vector3[] corners = [new(-3.2f, 0f, 0f), new(3.2f, 0f, 0f), new(0f, 0f, -5.6f), new(0f, 0f, 24f)];

    protected override void Build(Transform root, TrailGamePlay river)
    {
        StageView stage = river.stage = root.Stage(Stages.Events, RiverLook.Morning.Light, PITCH, FIELD_OF_VIEW, corners);
        Transform eye = root.Add<Transform>("Eye");
        foreach (Transform corner in stage.view.Targets)
            corner.SetParent(eye, keepWorldPose: false);
        stage.sea.Transform.SetParent(eye, keepWorldPose: false);
        stage.sky.Transform.SetParent(eye, keepWorldPose: false);
        stage.sea.Standing(0f, 0f, 0f);

        river.tileHolder = root.Add<TrailBackGroundTileHolder>("Tiles");
        TrailPlayer player = river.player = root.Add<TrailPlayer>("Player");
        (player.stage, player.eye, player.tileHolder) = (stage, eye, river.tileHolder);
        (player.step, player.arrival) = (root.Sound("note"), root.Sound("chord"));
        (player.splash, player.flight) = (root.Sound("ripple"), root.Sound("harp"));
    }
}
