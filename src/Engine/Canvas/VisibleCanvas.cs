using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>A canvas with its visible elements in this frame, in drawing order.</summary>
internal sealed class VisibleCanvas(Rect root, bool isInWorld, bool facesCamera, bool isInFront = false)
{
    private static readonly Comparison<VisibleElement> byOrder = static (one, other) =>
        one.Order != other.Order ? one.Order.CompareTo(other.Order) : one.Number.CompareTo(other.Number);

    private readonly List<VisibleElement> elements = [];
    private readonly List<VisibleMask> masks = [];
    private Matrix4x4 toCanvas;
    private bool hasOrders;
    private bool isForPresses;

    public Rect Root { get; } = root;

    /// <summary>
    /// The canvas stands in the world and is drawn by the cameras: <see cref="VisibleElement.ToWorld"/> leads into their world. Otherwise it lies
    /// over the window, and <see cref="ToWindow"/> leads on from there.
    /// </summary>
    public bool IsInWorld { get; } = isInWorld;
    public bool FacesCamera { get; } = facesCamera;

    /// <summary>A canvas in the world that is drawn over everything between it and the camera.</summary>
    public bool IsInFront { get; } = isInFront;

    /// <summary>Maps canvas units to pixels from the upper left of the window, y down.</summary>
    public Matrix4x4 ToWindow { get; internal set; }

    /// <summary>Window pixels for each unit of the canvas, by which the sizes of fonts and pictures are chosen.</summary>
    public float PixelsPerUnit { get; internal set; }
    public ReadOnlySpan<VisibleElement> Elements => CollectionsMarshal.AsSpan(elements);

    /// <summary>Indexed by <see cref="VisibleElement.Mask"/> and <see cref="VisibleMask.Outer"/>.</summary>
    public ReadOnlySpan<VisibleMask> Masks => CollectionsMarshal.AsSpan(masks);

    /// <summary>Collects the elements to draw or, for presses, those that take them.</summary>
    public void Gather(bool forPresses)
    {
        elements.Clear();
        masks.Clear();
        hasOrders = false;
        isForPresses = forPresses;
        if (!IsInWorld || !Matrix4x4.Invert(Root.WorldMatrix, out toCanvas))
            toCanvas = Matrix4x4.Identity;

        Visit(Root, alpha: 1f, mask: -1, order: 0, isEarly: false);
        if (hasOrders)
            CollectionsMarshal.AsSpan(elements).Sort(byOrder);
    }

    /// <summary>The part of an element's rectangle that no mask hides, in units of the canvas.</summary>
    public Bounds FindVisible(in VisibleElement element)
    {
        Bounds bounds = Bounds.Around(element.Min, element.Size, ToCanvas(element.ToWorld));
        return element.Mask < 0 ? bounds : bounds.CutBy(masks[element.Mask].Visible);
    }

    /// <summary>
    /// The object of the uppermost element at that point, after a <see cref="Gather"/> for presses. The first scroll view on the way is returned in
    /// <paramref name="over"/>.
    /// </summary>
    public SceneObject? Find(Sight sight, ref ScrollView? over, out float way)
    {
        for (int i = elements.Count - 1; i >= 0; i--)
        {
            VisibleElement element = elements[i];
            if (sight.Meet(element.ToWorld, out way) is not Vector2 point || !IsInside(point, element.Min, element.Size))
                continue;

            bool isCut = IsCut(sight, element.Mask);
            if (isCut != element.Component is Image { IsOutsideMask: true })
                continue;

            if (element.Component is ScrollView view)
                over ??= view;
            else if (element.Component is not Label label || label.FindLink(point - element.Min) is not null)
                return element.Component.SceneObject;
        }

        way = float.PositiveInfinity;
        return null;
    }

    private bool IsCut(Sight sight, int mask)
    {
        for (; mask >= 0; mask = masks[mask].Outer)
        {
            VisibleMask cutting = masks[mask];
            if (sight.Meet(cutting.ToWorld, out _) is not Vector2 point || !IsInside(point, cutting.Min, cutting.Size))
                return true;
        }

        return false;
    }

    private static bool IsInside(Vector2 point, Vector2 min, Vector2 size) =>
        point.X >= min.X && point.Y >= min.Y && point.X <= min.X + size.X && point.Y <= min.Y + size.Y;

    private void Visit(Rect rect, float alpha, int mask, int order, bool isEarly)
    {
        if (rect.Order != 0 && rect != Root)
        {
            (order, mask) = (rect.Order, -1);
            hasOrders = true;
        }

        ReadOnlySpan<Component> components = rect.SceneObject.ComponentSpan;
        foreach (Component component in components)
        {
            if (component is not CanvasGroup { IsEnabled: true } group)
                continue;

            alpha *= group.Alpha;
            if (isForPresses && group.IgnoresPresses)
                return;
        }

        if (alpha <= 0f && !isForPresses)
            return;

        Mask? ownMask = null;
        bool isComing = false;
        foreach (Component component in components)
        {
            if (!component.IsEnabled)
                continue;

            if (component is Mask found)
                ownMask = found;
            else if (isForPresses ? PressFinder.CanTake(component) : IsSeen(component))
                isComing |= Add(component, rect, alpha, mask, order, isEarly) && component is Image { Picture.IsComing: true };
        }

        if (ownMask is not null)
            mask = AddMask(ownMask, rect, mask);

        foreach (Transform child in rect.ChildSpan)
        {
            if (child is Rect { SceneObject.IsActive: true } below)
                Visit(below, alpha, mask, order, isEarly || isComing);
        }
    }

    private static bool IsSeen(Component component) => component switch
    {
        Image image => image.Picture is not null && image.Color.A > 0 && image.FillAmount > 0f,
        Label label => label.Text.Length > 0 && label.VisibleCharacters is not 0,
        Particles => true,
        _ => false,
    };

    /// <summary>False if masks hide the element: lists have many rows out of sight.</summary>
    private bool Add(Component component, Rect rect, float alpha, int mask, int order, bool isEarly)
    {
        var element = new VisibleElement
        {
            Component = component,
            ToWorld = rect.WorldMatrix,
            Min = rect.Min,
            Size = rect.SettledSize,
            Alpha = alpha,
            IsEarly = isEarly,
            Mask = mask,
            Order = order,
            Number = elements.Count,
        };

        // Particles may leave their rectangle.
        if (mask >= 0 && component is not (Particles or Image { IsOutsideMask: true }) && FindVisible(element).IsEmpty)
            return false;

        elements.Add(element);
        return true;
    }

    private int AddMask(Mask mask, Rect rect, int outer)
    {
        var added = new VisibleMask
        {
            Outer = outer,
            ToWorld = rect.WorldMatrix,
            Min = mask.Min,
            Size = mask.Size,
            Shape = mask.Shape,
        };

        Bounds own = Bounds.Around(added.Min, added.Size, ToCanvas(added.ToWorld));
        added.Visible = outer < 0 ? own : own.CutBy(masks[outer].Visible);
        masks.Add(added);
        return masks.Count - 1;
    }

    private Matrix4x4 ToCanvas(in Matrix4x4 toWorld) => IsInWorld ? toWorld * toCanvas : toWorld;
}
