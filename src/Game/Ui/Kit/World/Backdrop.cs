namespace Kestrane.Ombrix;

/// <summary>What of the world belongs to a screen: without the screen, nobody needs it.</summary>
internal sealed class Backdrop : Component
{
    [SceneData] internal SceneObject stage = null!;

    public override void Enabled() => stage.SetActive(true);
    public override void Disabled() => stage.SetActive(false);
}
