namespace Kestrane.Engine;

/// <summary>
/// What the player does in this frame. There is one pointer; a second finger does nothing. Points are pixels from the lower
/// left of the window.
/// </summary>
public sealed class Input
{
    public IPointerSource Mouse { get; }

    /// <summary>The one that presses buttons; <see cref="Mouse"/> unless replaced.</summary>
    public IPointerSource Pointer { get; set; }
    public bool PointerWentDown { get; }
    public bool PointerWentUp { get; }
    public bool IsPointerShown { get; set; }

    /// <summary>Something on a canvas would take a press there.</summary>
    public bool IsOverCanvas(Vector2 windowPoint) => throw null!;

    /// <summary>Escape, or a phone's back key.</summary>
    public bool BackWentDown { get; }
    public bool IsDown(Keys key) => throw null!;
    public bool WentDown(Keys key) => throw null!;

    public bool HasGamepad { get; }
    public Vector2 GamepadStick { get; }
    public float GamepadTrigger { get; }
    public bool IsGamepadButtonDown { get; }

    /// <summary>Once a frame, before anything else.</summary>
    internal void BeginFrame() { }
}
