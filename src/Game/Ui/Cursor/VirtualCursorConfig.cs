namespace Kestrane.Ombrix;

/// <summary>Settings for the cursor that gamepads and arrow keys move. Speeds are for a window 1080 pixels high.</summary>
[Asset("VirtualCursor/Config")]
public sealed class VirtualCursorConfig
{
    /// <summary>How far the stick has to be pushed before the cursor moves, and for full speed.</summary>
    public float innerDeadzone = 0.14f, outerDeadzone = 0.95f;

    /// <summary>In pixels per second.</summary>
    public float baseSpeed = 1450f;

    /// <summary>The cursor accelerates up to this factor within this many seconds of movement.</summary>
    public float maxAccelMultiplier = 2.2f, rampDuration = 0.55f;

    /// <summary>The speed by how far the stick is pushed, and the acceleration by time.</summary>
    public Curve responseCurve = Curve.Smooth, rampCurve = Curve.Smooth;

    /// <summary>In layout units.</summary>
    public float cursorSize = 96f;

    /// <summary>The cursor's pictures while no button is pressed, and while one is.</summary>
    public string idleSprite = "cursor", clickSprite = "cursorPressed";
    public float triggerPressThreshold = 0.5f;

    /// <summary>A smaller deflection is ignored, as a stick at rest isn't always exactly centered.</summary>
    public float stickActivationThreshold = 0.05f;

    /// <summary>The cursor disappears when the mouse moves further than this, in pixels.</summary>
    public float mouseMoveDeactivateThreshold = 4f;
}
