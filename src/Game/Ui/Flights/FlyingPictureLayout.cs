namespace Kestrane.Ombrix;

/// <summary>A small picture on its way to a counter.</summary>
internal sealed class FlyingPictureLayout(string picture, float size = 96f) : CanvasLayout<PoolableSpriteRenderer>
{
    protected override void Build(Rect root, PoolableSpriteRenderer flying)
    {
        Image image = root.Sized(size, size).Image(picture).Fill().PopsIn().PictureId("");
        image.KeepsAspect = image.IgnoresPresses = true;
    }
}
