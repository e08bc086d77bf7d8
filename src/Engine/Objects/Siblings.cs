using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// The objects directly below another one, or at the top of a scene. A list that was handed out never changes afterwards, so a loop over it may
/// destroy and move children.
/// </summary>
internal struct Siblings
{
    private static readonly List<Transform> none = [];

    private List<Transform>? items;
    private bool isHandedOut;

    public readonly ReadOnlySpan<Transform> Span => CollectionsMarshal.AsSpan(items);

    public List<Transform> HandOut()
    {
        isHandedOut = true;
        return items ?? none;
    }

    public readonly int IndexOf(Transform transform) => items?.IndexOf(transform) ?? -1;

    public void Add(Transform transform) => Own().Add(transform);
    public void Remove(Transform transform) => Own().Remove(transform);

    public void Move(Transform transform, int index)
    {
        List<Transform> own = Own();
        own.Remove(transform);
        own.Insert(Math.Clamp(index, 0, own.Count), transform);
    }

    private List<Transform> Own()
    {
        if (items == null || isHandedOut)
            items = items == null ? [] : [.. items];

        isHandedOut = false;
        return items;
    }
}
