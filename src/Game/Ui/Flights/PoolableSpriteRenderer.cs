namespace Kestrane.Ombrix;

public class PoolableSpriteRenderer : Poolable, IPoolableImageChanger, IShowsPictures
{
    public Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images) => this.ShowPictures(images);
}
