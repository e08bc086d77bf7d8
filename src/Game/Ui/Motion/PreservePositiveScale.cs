namespace Kestrane.Ombrix;

/// <summary>Keeps an object readable when a parent is mirrored.</summary>
public sealed class PreservePositiveScale : Component
{
    /// <summary>The axes on which the object is never mirrored.</summary>
    [SceneData] internal bool x, y, z;

    public override void LateUpdate(float deltaTime)
    {
        Vector3 seen = Transform.WorldScale;
        var flip = new Vector3(x && seen.X < 0f ? -1f : 1f, y && seen.Y < 0f ? -1f : 1f, z && seen.Z < 0f ? -1f : 1f);
        if (flip != Vector3.One)
            Transform.LocalScale *= flip;
    }
}
