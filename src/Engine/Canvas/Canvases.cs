using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>Lays out all canvases once a frame, and collects what is visible on them.</summary>
internal sealed class Canvases(GameHost host)
{
    private const float WIDTH = 1080f;
    private const float HEIGHT = 1920f;
    private const float LONGEST = 9f / 21f;
    public const float WIDEST = 3f / 4f;
    private const float UNITS_PER_METRE = 100f;

    private static readonly Comparison<VisibleCanvas> byOrder = static (one, other) =>
        one.IsInWorld != other.IsInWorld
            ? other.IsInWorld.CompareTo(one.IsInWorld)
            : one.Root.Order.CompareTo(other.Root.Order);

    private readonly List<VisibleCanvas> canvases = [];
    private readonly List<VisibleCanvas> visible = [];
    private readonly MaskWatch maskWatch = new();

    public Fonts Fonts { get; } = new(Path.Combine(host.Assets.Folder, "fonts"), host.Note);

    /// <summary>Something on one of the canvases may have to be laid out anew.</summary>
    public bool IsStale { get; set; } = true;

    /// <summary>Window pixels for each unit of a canvas that lies over the window.</summary>
    public float PixelsPerUnit { get; private set; } = 1f;

    /// <summary>A canvas over the window, or over the part of it that the design allows for.</summary>
    public void AddOverWindow(Rect root)
    {
        canvases.Add(new VisibleCanvas(root, isInWorld: false, facesCamera: false));
        root.SettleRoot(FindSize());
    }

    public void AddInWorld(Rect root, float width, float height, bool facesCamera, bool isInFront)
    {
        canvases.Add(new VisibleCanvas(root, isInWorld: true, facesCamera, isInFront));
        root.Transform.LocalScale = new Vector3(1f / UNITS_PER_METRE);
        root.SettleRoot(new Vector2(width, height));
    }

    /// <summary>Lays out what has changed. Runs once a frame, before drawing.</summary>
    public void Arrange()
    {
        canvases.RemoveAll(static canvas => canvas.Root.SceneObject.IsDestroyed);
        visible.Clear();
        host.Input.Presses.EndLost();

        LayOut();
        List<ScrollView> scrollViews = host.ActiveComponents<ScrollView>();
        for (int i = 0; i < scrollViews.Count; i++)
            scrollViews[i].Glide();

        List<RecyclingList> lists = host.ActiveComponents<RecyclingList>();
        for (int i = 0; i < lists.Count; i++)
            lists[i].Recycle();

        // What listeners to the scrolling and new rows have changed is seen in this frame.
        LayOut();
        maskWatch.Look();
    }

    /// <summary>
    /// The canvases that can be seen now, from the back to the front; first those that stand in the world. Gathered anew by
    /// each call, so read it once a frame, after <see cref="Arrange"/>. Nothing is allocated for it.
    /// </summary>
    public ReadOnlySpan<VisibleCanvas> Gather() => Gather(forPresses: false);

    public ReadOnlySpan<VisibleCanvas> Gather(bool forPresses)
    {
        Vector2 window = host.App.WindowSize;
        visible.Clear();
        foreach (VisibleCanvas canvas in canvases)
        {
            if (!canvas.Root.SceneObject.IsActiveInScene)
                continue;

            canvas.Gather(forPresses);
            canvas.PixelsPerUnit = canvas.IsInWorld ? FindScale(canvas.Root) : PixelsPerUnit;
            canvas.ToWindow = Matrix4x4.CreateScale(PixelsPerUnit, -PixelsPerUnit, 1f)
                * Matrix4x4.CreateTranslation(window.X / 2f, window.Y / 2f, 0f);
            AddInOrder(canvas);
        }

        return CollectionsMarshal.AsSpan(visible);
    }

    /// <summary>The <see cref="PixelsPerUnit"/> for a window of that size.</summary>
    public static float FindPixelsPerUnit(Vector2 window) => MathF.Min(window.X / WIDTH, window.Y / HEIGHT);

    /// <summary>The camera that draws last, over all others.</summary>
    public Camera? FindCamera() => host.ActiveComponents<Camera>() is [.., Camera last] ? last : null;

    public void WatchMasking(Image image) => maskWatch.Add(image);

    public bool IsInWorld(Rect rect)
    {
        Rect top = rect.Outermost;
        foreach (VisibleCanvas canvas in canvases)
        {
            if (canvas.Root == top)
                return canvas.IsInWorld;
        }

        return false;
    }

    /// <summary>Where a place on the canvas of that rectangle is seen, in pixels from the lower left of the window.</summary>
    public Vector2 ToWindow(Rect rect, Vector3 position) => IsInWorld(rect)
        ? FindCamera()?.ToWindow(position) ?? Vector2.Zero
        : new Vector2(position.X, position.Y) * PixelsPerUnit + host.App.WindowSize / 2f;

    /// <summary>Null when no camera looks at a canvas in the world.</summary>
    public Sight? FindSight(Rect rect, Vector2 windowPoint)
    {
        if (!IsInWorld(rect))
            return new Sight(new Vector3((windowPoint - host.App.WindowSize / 2f) / PixelsPerUnit, -HEIGHT), Vector3.UnitZ);

        if (FindCamera() is not Camera camera)
            return null;

        (Vector3 origin, Vector3 direction) = camera.RayThrough(windowPoint);
        return new Sight(origin, direction);
    }

    /// <summary>False below a canvas group that isn't interactable.</summary>
    public static bool IsInteractable(Transform transform)
    {
        for (Transform? at = transform; at is not null; at = at.Parent)
        {
            if (at.SceneObject.Get<CanvasGroup>() is { IsEnabled: true, IsInteractable: false })
                return false;
        }

        return true;
    }

    private void LayOut()
    {
        Vector2 size = FindSize();
        foreach (VisibleCanvas canvas in canvases)
        {
            if (!canvas.Root.SceneObject.IsActiveInScene)
                continue;

            canvas.Root.SettleRoot(canvas.IsInWorld ? canvas.Root.SettledSize : size);
            if (canvas.FacesCamera && host.FindNearest<Camera>(canvas.Root.Position) is Camera camera)
                canvas.Root.Rotation = camera.Transform.Rotation;
        }

        IsStale = false;
    }

    private Vector2 FindSize()
    {
        Vector2 window = Vector2.Max(host.App.WindowSize, Vector2.One);
        var area = new Vector2(MathF.Min(window.X, window.Y * WIDEST), MathF.Min(window.Y, window.X / LONGEST));
        PixelsPerUnit = FindPixelsPerUnit(window);
        return area / PixelsPerUnit;
    }

    private float FindScale(Rect root)
    {
        if (host.FindNearest<Camera>(root.Position) is not Camera camera)
            return 1f;

        float distance = MathF.Max(0.1f, Vector3.Distance(camera.Transform.Position, root.Position));
        return camera.Projection.M22 * host.App.WindowSize.Y / 2f / distance * root.WorldScale.Y;
    }

    private void AddInOrder(VisibleCanvas canvas)
    {
        int place = visible.Count;
        while (place > 0 && byOrder(visible[place - 1], canvas) > 0)
            place--;

        visible.Insert(place, canvas);
    }
}
