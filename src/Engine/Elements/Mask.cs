namespace Kestrane.Engine;

/// <summary>Hides what is below it and outside its rectangle; masks within masks cut each other.</summary>
public sealed class Mask : Component
{
    public Insets Padding { get; set; }

    /// <summary>Cuts along this picture instead of the rectangle.</summary>
    public Picture? Shape { get; set; }
}
