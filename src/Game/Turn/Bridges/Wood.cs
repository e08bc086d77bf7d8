namespace Kestrane.Ombrix;

/// <summary>A piece of a bridge.</summary>
public sealed class Wood : Component
{
    [SceneData] internal Body body = null!;
}
