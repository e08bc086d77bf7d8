namespace Kestrane.Ombrix;

/// <summary>What of the world belongs to a screen: without the screen nobody needs it, and covered it rests.</summary>
internal sealed class Backdrop : Component
{
    /// <summary>Missing for as long as it is being put there.</summary>
    [SceneData] internal SceneObject? stage;

    public override void Enabled() => stage?.SetActive(true);
    public override void Disabled() => stage?.SetActive(false);

    public override void Update(float deltaTime)
    {
        if (stage?.Get<StageView>() is { } view)
            stage.IsResting = view.camera.IsCovered;
    }
}
