namespace Kestrane.Ombrix;

public sealed class ScaleAnimation : PulseAnimation
{
    /// <summary>By default, the object itself.</summary>
    [SceneData] internal Transform? itemToScale;
    [SceneData] internal Vector3 scaleFactor = new(0.2f);

    private protected override Vector3 Value
    {
        get => (itemToScale ?? Transform).LocalScale;
        set => (itemToScale ?? Transform).LocalScale = value;
    }

    /// <summary>For layouts, which attach it to events.</summary>
    public void ScaleUp() => Pulse(scaleFactor).Forget("Enlarging an object for a moment");
}
