namespace Kestrane.Ombrix;

/// <summary>One piece of a bridge.</summary>
public sealed class Wood : Component
{
    [SceneData] internal Body body = null!;
}
