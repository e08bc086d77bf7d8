namespace Kestrane.Ombrix;

/// <summary>An animator whose states the server can replace. It is found by its id.</summary>
public sealed class DynamicAnimator : Component
{
    [SceneData] internal string Id = "";
    [SceneData] internal Animator animator = null!;

    /// <summary>Plays the animation that "address" names, instead of the previous one. Null when there is no such animation.</summary>
    public async Task<Animator?> CreateAsset(IReadOnlyDictionary<string, object?> assetData)
    {
        if (await Host.Assets.Load<IAnimation>(assetData.GetValueOrDefault("address") as string ?? "") is not { } animation)
            return null;

        animator.Clear();
        animation.Describe(animator);
        return animator;
    }

    public void UnloadAsset() => animator.Clear();
}
