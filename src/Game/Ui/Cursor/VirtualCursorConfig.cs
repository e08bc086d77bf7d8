namespace Kestrane.Ombrix;

/// <summary>How the cursor of a gamepad and of the arrow keys moves. Speeds are those on a window 1080 pixels high.</summary>
[Asset("VirtualCursor/Config")]
public sealed class VirtualCursorConfig
{
    /// <summary>How far the stick has to be pushed to move it at all, and to move it as fast as it goes.</summary>
    public float innerDeadzone = 0.14f, outerDeadzone = 0.95f;

    /// <summary>Pixels per second.</summary>
    public float baseSpeed = 1450f;

    /// <summary>It gets faster, up to so many times, while it is moved for so many seconds.</summary>
    public float maxAccelMultiplier = 2.2f, rampDuration = 0.55f;

    /// <summary>Share of the speed by how far the stick is pushed, and of the acceleration by the time.</summary>
    public Curve responseCurve = Curve.Smooth, rampCurve = Curve.Smooth;

    /// <summary>In units of the design.</summary>
    public float cursorSize = 96f;

    /// <summary>Pictures of the cursor, let go and pressed.</summary>
    public string idleSprite = "cursor", clickSprite = "cursorPressed";
    public float triggerPressThreshold = 0.5f;

    /// <summary>From here on the stick isn't just lying on the table.</summary>
    public float stickActivationThreshold = 0.05f;

    /// <summary>Pixels from where it was left: the player has taken the mouse again.</summary>
    public float mouseMoveDeactivateThreshold = 4f;
}
