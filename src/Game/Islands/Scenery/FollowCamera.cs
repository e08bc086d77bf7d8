namespace Kestrane.Ombrix;

/// <summary>Stays with something, but takes its time.</summary>
public sealed class FollowCamera : Component
{
    [SceneData] internal Transform? target;

    public void Follow(Transform target) => this.target = target;

    /// <summary>The same share of the way is left after each second.</summary>
    public override void LateUpdate(float deltaTime)
    {
        if (target.Exists())
            Transform.Position += (target.Position - Transform.Position) * Math.Clamp(deltaTime, 0f, 1f);
    }
}
