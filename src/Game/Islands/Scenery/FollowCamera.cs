namespace Kestrane.Ombrix;

/// <summary>Follows a target with a delay.</summary>
public sealed class FollowCamera : Component
{
    [SceneData] internal Transform? target;

    public void Follow(Transform target) => this.target = target;

    /// <summary>Moves by a share of the remaining distance, so the camera slows down as it gets near.</summary>
    public override void LateUpdate(float deltaTime)
    {
        if (target.Exists())
            Transform.Position += (target.Position - Transform.Position) * Math.Clamp(deltaTime, 0f, 1f);
    }
}
