namespace Kestrane.Engine;

/// <summary>Hides what is below it and outside its rectangle; masks within masks cut each other.</summary>
public sealed class Mask : Component
{
    public Insets Padding { get; set; }

    /// <summary>Cuts along this picture instead of the rectangle.</summary>
    public Picture? Shape { get; set; }

    /// <summary>Lower left corner and size of what it leaves, in the rectangle's own units.</summary>
    internal Vector2 Min => Rect.Min + new Vector2(Padding.Left, Padding.Bottom);
    internal Vector2 Size => Vector2.Max(Rect.SettledSize - Padding.Sum, Vector2.Zero);
}
