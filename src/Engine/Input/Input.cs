namespace Kestrane.Engine;

/// <summary>
/// What the player does in this frame. There is one pointer; a second finger does nothing. Points are pixels from the lower
/// left of the window.
/// </summary>
public sealed class Input
{
    private readonly GameHost host;
    private readonly MousePointer mouse = new();
    private readonly Keyboard keyboard = new();
    private Func<bool> hasMotors = () => false;
    private Action<float, float> runMotors = (_, _) => { };
    private Vector2 wheel;
    private bool isDown;

    /// <summary>Between the last frame and this one, together with the focus.</summary>
    private bool wasLetGo;

    /// <summary>What acts as the pointer still holds on to a press that has ended with the focus.</summary>
    private bool ignoresHold;

    internal Input(GameHost host)
    {
        this.host = host;
        Finder = new PressFinder(host);
        Presses = new Presses(host, Finder);
        Pointer = mouse;
    }

    /// <summary>Escape, or a phone's back key, went down.</summary>
    public event Action? OnBack;

    public IPointerSource Mouse => mouse;

    /// <summary>The one that presses buttons; <see cref="Mouse"/> unless replaced.</summary>
    public IPointerSource Pointer { get; set; }
    public bool PointerWentDown { get; private set; }
    public bool PointerWentUp { get; private set; }

    public bool IsPointerShown
    {
        get;
        set
        {
            field = value;
            host.Screen?.ApplySettings();
        }
    } = true;

    /// <summary>In this frame. To answer it, listen to <see cref="OnBack"/>.</summary>
    public bool BackWentDown => keyboard.BackWentDown;
    public bool HasGamepad { get; private set; }
    public Vector2 GamepadStick { get; private set; }
    public float GamepadTrigger { get; private set; }
    public bool IsGamepadButtonDown { get; private set; }

    /// <summary>There is a gamepad with motors.</summary>
    public bool CanRumble => hasMotors();

    internal PressFinder Finder { get; }
    internal Presses Presses { get; }

    /// <summary>The keys belong to a field or the like, and mean nothing else.</summary>
    public bool IsTyping => keyboard.Focused is not null;

    /// <summary>What has the keys to itself.</summary>
    internal KeyTarget? Focused
    {
        get => keyboard.Focused;
        set => keyboard.Focused = value;
    }

    /// <summary>Something on a canvas would take a press there.</summary>
    public bool IsOverCanvas(Vector2 windowPoint) => Finder.FindOnCanvas(windowPoint, out _).Met is not null;

    /// <summary>A press in its middle would reach it: nothing lies over it, and it is switched on.</summary>
    public bool CanPress(Component target) => Aim.FindObstacle(target, out _) is null && Canvases.IsInteractable(target.Transform);

    /// <summary>Any program can paste the text then.</summary>
    public void Copy(string text) => keyboard.WriteClipboard(text);
    public string Paste() => keyboard.ReadClipboard();

    /// <summary>Each motor goes on like that, from 0, off, to 1, until it is told otherwise.</summary>
    public void Rumble(float heavyMotor, float lightMotor) => runMotors(heavyMotor, lightMotor);

    public bool IsDown(Keys key) => keyboard.IsDown(key);
    public bool WentDown(Keys key) => keyboard.WentDown(key);

    /// <summary>The window passes on here what it hears, at any time. It counts from the next frame on.</summary>
    internal void MoveMouse(Vector2 windowPoint) => mouse.Move(windowPoint);
    internal void PressMouse(bool isPressed, Vector2 windowPoint) => mouse.Change(isPressed, windowPoint);
    internal void TurnWheel(Vector2 notches) => wheel += notches;
    internal void PressKey(Keys key, bool isPressed) => keyboard.Press(key, isPressed);
    internal void SetClipboard(Func<string> read, Action<string> write) => (keyboard.ReadClipboard, keyboard.WriteClipboard) = (read, write);
    internal void SetMotors(Func<bool> areThere, Action<float, float> run) => (hasMotors, runMotors) = (areThere, run);
    internal void TypeLetter(char letter) => keyboard.Type(letter);

    internal void SetGamepad(bool isThere, Vector2 stick, float trigger, bool isButtonDown) =>
        (HasGamepad, GamepadStick, GamepadTrigger, IsGamepadButtonDown) = (isThere, stick, trigger, isButtonDown);

    /// <summary>Another window has the pointer and the keys now: whatever was held counts as let go.</summary>
    internal void LoseFocus()
    {
        keyboard.ReleaseAll();
        mouse.LetGo();
        ignoresHold = Pointer.IsDown;
        if (!isDown)
            return;

        isDown = false;
        wasLetGo = true;
        Presses.End(Pointer.Position, isClick: false);
    }

    /// <summary>Once a frame, before anything else.</summary>
    internal void BeginFrame()
    {
        (PointerWentDown, PointerWentUp, wasLetGo) = (false, wasLetGo, false);
        keyboard.BeginFrame();

        while (mouse.Advance())
            Follow(Pointer);

        Follow(Pointer);
        Presses.Move(Pointer.Position);
        if (wheel != Vector2.Zero)
            Presses.Scroll(Pointer.Position, wheel);

        wheel = Vector2.Zero;
        if (BackWentDown)
            OnBack.Raise();
    }

    private void Follow(IPointerSource pointer)
    {
        ignoresHold &= pointer.IsDown;
        bool isHeld = pointer.IsDown && !ignoresHold;
        if (isHeld == isDown)
            return;

        isDown = isHeld;
        if (isDown)
        {
            PointerWentDown = true;
            Presses.Begin(pointer.Position);
        }
        else
        {
            PointerWentUp = true;
            Presses.End(pointer.Position, isClick: true);
        }
    }
}
