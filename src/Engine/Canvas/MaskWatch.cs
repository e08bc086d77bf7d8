namespace Kestrane.Engine;

/// <summary>Tells pictures when masks begin and cease to hide all of them.</summary>
internal sealed class MaskWatch
{
    private readonly List<(Image Image, bool IsHidden)> watched = [];

    public void Add(Image image) => watched.Add((image, false));

    public void Look()
    {
        for (int i = watched.Count - 1; i >= 0; i--)
        {
            (Image image, bool wasHidden) = watched[i];
            if (image.SceneObject.IsDestroyed)
            {
                watched.RemoveAt(i);
                continue;
            }

            if (!image.SceneObject.IsActiveInScene)
                continue;

            bool isHidden = IsHidden(image.Rect);
            if (isHidden == wasHidden)
                continue;

            watched[i] = (image, isHidden);
            image.OnMasked.Raise(isHidden);
        }
    }

    private static bool IsHidden(Rect rect)
    {
        // Seen from the rectangle itself, so that it doesn't matter where the canvas is.
        if (!Matrix4x4.Invert(rect.WorldMatrix, out Matrix4x4 toRect))
            return false;

        var left = new Bounds(rect.Min, rect.Min + rect.SettledSize);
        Rect at = rect;
        while (at.Order == 0 && at.Parent is Rect above)
        {
            at = above;
            if (at.SceneObject.Get<Mask>() is { IsEnabled: true } mask)
                left = left.CutBy(Bounds.Around(mask.Min, mask.Size, at.WorldMatrix * toRect));
        }

        return at != rect && left.IsEmpty;
    }
}
