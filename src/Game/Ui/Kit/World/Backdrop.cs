namespace Kestrane.Ombrix;

/// <summary>Ties a stage in the world to a screen: it is shown and hidden with the screen, and pauses while its camera is covered.</summary>
internal sealed class Backdrop : Component
{
    /// <summary>Null while the stage is being set up.</summary>
    [SceneData] internal SceneObject? stage;

    public override void Enabled() => stage?.SetActive(true);
    public override void Disabled() => stage?.SetActive(false);

    public override void Update(float deltaTime)
    {
        if (stage?.Get<StageView>() is { } view)
            stage.IsResting = view.camera.IsCovered;
    }
}
