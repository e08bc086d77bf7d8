namespace Kestrane.Ombrix;

/// <summary>
/// A cursor for gamepads and arrow keys. While it is visible, it is the pointer of the whole game; mouse clicks still count at the mouse's
/// position.
/// </summary>
public sealed class VirtualCursorController : Component, IPointerSource
{
    /// <summary>Above everything else, including the message about a lost connection.</summary>
    private const int ORDER = 4000;

    [SceneData] internal Image cursor = null!;
    [SceneData] internal Picture idleSprite = null!, clickSprite = null!;
    [SceneData] internal VirtualCursorConfig config = null!;

    private GamepadReader reader = null!;
    private CursorActivation activation = null!;
    private CursorAccelerationModel accel = null!;
    private Vector2 position;

    /// <summary>The press that brings the cursor only shows it: the player didn't see where it would go.</summary>
    private bool isPressTaken;

    public bool IsActive => activation.IsActive;
    public bool IsPressed { get; private set; }

    Vector2 IPointerSource.Position => Host.Input.Mouse.IsDown ? Host.Input.Mouse.Position : position;
    bool IPointerSource.IsDown => Host.Input.Mouse.IsDown || IsPressed;

    /// <summary>Creates the cursor once for the whole run.</summary>
    public static void Ensure(GameHost host)
    {
        if (host.Scenes.Find<VirtualCursorController>() != null)
            return;

        Rect canvas = host.Scenes.Active.AddCanvas("Cursor", ORDER);
        canvas.SceneObject.SurviveSceneLoads();
        canvas.Add(new VirtualCursorLayout());
    }

    public override void Created()
    {
        base.Created();
        reader = new GamepadReader(config, Host.Input);
        activation = new CursorActivation(reader, config, Host.Input);
        accel = new CursorAccelerationModel(config);
    }

    public override void Update(float deltaTime)
    {
        // Real time is used, so that the cursor also works while the game is slowed down or paused.
        float seconds = Clock.RealDelta;
        reader.Read(seconds);
        if (activation.Evaluate())
            Apply(IsActive);
        if (!IsActive)
            return;

        Vector2 window = Host.App.WindowSize;
        position = Vector2.Clamp(position + accel.ComputeDelta(reader.Stick, seconds, window.Y), Vector2.Zero, window);
        isPressTaken &= reader.TriggerPressed;
        IsPressed = reader.TriggerPressed && !isPressTaken;
        cursor.Picture = IsPressed ? clickSprite : idleSprite;
        cursor.Transform.Position = Rect.FromWindow(position);
    }

    private void Apply(bool isActive)
    {
        position = Host.App.WindowSize / 2f;
        (IsPressed, isPressTaken) = (false, isActive);
        accel.ResetRamp();
        cursor.SceneObject.SetActive(isActive);
        Host.Input.IsPointerShown = !isActive;
        Host.Input.Pointer = isActive ? this : Host.Input.Mouse;
    }
}
