namespace Kestrane.Ombrix;

/// <summary>A pooled picture.</summary>
public class PoolableSpriteRenderer : Poolable, IPoolableImageChanger
{
    [SceneData] internal DynamicImageHolder dynamicImageHolder = null!;

    public Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images) => dynamicImageHolder.CreateAssets(images);
}
