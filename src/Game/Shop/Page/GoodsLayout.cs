namespace Kestrane.Ombrix;

/// <summary>The picture of an item with light behind it: a single picture ("goods"), or a small heap of the same one ("heap").</summary>
/// <param name="heapOf">The picture that is used until the server names another.</param>
internal sealed class GoodsLayout(string? heapOf = null) : CanvasLayout<Rect>
{
    public const float SIZE = 200f;

    protected override void Build(Rect root, Rect goods)
    {
        root.Sized(SIZE, SIZE);
        root.LightUp(SIZE);
        root.Lay(picture: null, SIZE, isHeap: false).ForEach(each => each.PictureId("goods"));
        root.Lay(heapOf, SIZE, isHeap: true).ForEach(each => each.PictureId("heap"));
    }
}
