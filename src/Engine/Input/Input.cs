namespace Kestrane.Engine;

/// <summary>
/// The player's input in this frame. There is one pointer; a second finger is ignored. Points are pixels from the lower left of the window.
/// </summary>
public sealed class Input
{
    private const float PULLED_TRIGGER = 0.5f;

    /// <summary>In seconds; about as long as most systems leave the screen on when nothing is touched.</summary>
    private const double LONGEST_PAUSE = 300;

    private readonly GameHost host;
    private readonly MousePointer mouse = new();
    private readonly Keyboard keyboard = new();
    private Func<bool> hasMotors = () => false;
    private Action<float, float> runMotors = (_, _) => { };
    private Vector2 wheel;
    private double lastGamepadPress = double.NegativeInfinity;
    private bool isDown;

    /// <summary>The focus was lost between the last frame and this one, which released the pointer.</summary>
    private bool wasLetGo;

    /// <summary>The focus was lost during a press: the pointer's button counts as released until it really is.</summary>
    private bool ignoresHold;

    internal Input(GameHost host)
    {
        this.host = host;
        Finder = new PressFinder(host);
        Presses = new Presses(host, Finder);
        Pointer = mouse;
    }

    /// <summary>Raised when Escape, or a phone's back key, is pressed.</summary>
    public event Action? OnBack;

    public IPointerSource Mouse => mouse;

    /// <summary>The pointer that presses buttons; <see cref="Mouse"/> unless replaced.</summary>
    public IPointerSource Pointer { get; set; }
    public bool PointerWentDown { get; private set; }
    public bool PointerWentUp { get; private set; }

    /// <summary>Whether the pointer's last press is the second one of a double click.</summary>
    public bool IsSecondClick => Presses.IsSecondClick;

    /// <summary>Whether the pointer's last press is where the one before it was, however long ago.</summary>
    public bool IsInSamePlace => Presses.IsInSamePlace;

    public bool IsPointerShown
    {
        get;
        set
        {
            field = value;
            host.Screen?.ApplySettings();
        }
    } = true;

    /// <summary>True in the frame in which the key was pressed. To react to it, listen to <see cref="OnBack"/>.</summary>
    public bool BackWentDown => keyboard.BackWentDown;
    public bool HasGamepad { get; private set; }
    public Vector2 GamepadStick { get; private set; }
    public float GamepadTrigger { get; private set; }
    public bool IsGamepadButtonDown { get; private set; }

    /// <summary>Systems don't count a gamepad as activity, and would turn off the screen in the middle of the game.</summary>
    internal bool IsPlayedByGamepad => host.Clock.RealTime - lastGamepadPress < LONGEST_PAUSE;

    /// <summary>Whether a gamepad with motors is connected.</summary>
    public bool CanRumble => hasMotors();

    internal PressFinder Finder { get; }
    internal Presses Presses { get; }

    /// <summary>A text field has the focus, so keys must not trigger anything else.</summary>
    public bool IsTyping => keyboard.Focused is not null;

    /// <summary>The target that gets all keys.</summary>
    internal KeyTarget? Focused
    {
        get => keyboard.Focused;
        set => keyboard.Focused = value;
    }

    /// <summary>Whether an element on a canvas would take a press at that point.</summary>
    public bool IsOverCanvas(Vector2 windowPoint) => Finder.FindOnCanvas(windowPoint, out _).Met is not null;

    /// <summary>Whether a press in the middle of the target would reach it: nothing covers it, and it is interactable.</summary>
    public bool CanPress(Component target) => Aim.FindObstacle(target, out _) is null && Canvases.IsInteractable(target.Transform);

    /// <summary>
    /// The one of these views that lies over the others, by what takes presses on it, whether it can be pressed now or not. Null when nothing of
    /// them is in the window.
    /// </summary>
    public Component? FindUppermost(IReadOnlyCollection<Component> views) => Finder.FindUppermost(views);

    /// <summary>Puts the text on the system's clipboard, where any program can read it.</summary>
    public void Copy(string text) => keyboard.WriteClipboard(text);
    public string Paste() => keyboard.ReadClipboard();

    /// <summary>Sets the strength of each motor, from 0 (off) to 1, until the next call.</summary>
    public void Rumble(float heavyMotor, float lightMotor) => runMotors(heavyMotor, lightMotor);

    public bool IsDown(Keys key) => keyboard.IsDown(key);
    public bool WentDown(Keys key) => keyboard.WentDown(key);

    /// <summary>The window reports the mouse here at any time. It counts from the next frame on.</summary>
    internal void MoveMouse(Vector2 windowPoint) => mouse.Move(windowPoint);
    internal void PressMouse(bool isPressed, Vector2 windowPoint) => mouse.Change(isPressed, windowPoint);
    internal void TurnWheel(Vector2 notches) => wheel += notches;
    internal void PressKey(Keys key, bool isPressed) => keyboard.Press(key, isPressed);
    internal void SetClipboard(Func<string> read, Action<string> write) => (keyboard.ReadClipboard, keyboard.WriteClipboard) = (read, write);
    internal void SetMotors(Func<bool> areThere, Action<float, float> run) => (hasMotors, runMotors) = (areThere, run);
    internal void TypeLetter(char letter) => keyboard.Type(letter);

    internal void SetGamepad(bool isThere, Vector2 stick, float trigger, bool isButtonDown)
    {
        (HasGamepad, GamepadStick, GamepadTrigger, IsGamepadButtonDown) = (isThere, stick, trigger, isButtonDown);
        if (isButtonDown || trigger > PULLED_TRIGGER)
            lastGamepadPress = host.Clock.RealTime;
    }

    /// <summary>Called when another window gets the focus: everything that is held counts as released.</summary>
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

    /// <summary>Runs once a frame, before all other steps.</summary>
    internal void BeginFrame()
    {
        (PointerWentDown, PointerWentUp, wasLetGo) = (false, wasLetGo, false);
        keyboard.BeginFrame();

        // The mouse presses and lets go where it is, also while another cursor is the pointer.
        while (mouse.Advance())
            Follow(Pointer, mouse.Position);

        Follow(Pointer, Pointer.Position);
        Presses.Move(Pointer.Position);
        if (wheel != Vector2.Zero)
            Presses.Scroll(Pointer.Position, wheel);

        wheel = Vector2.Zero;
        if (BackWentDown)
            OnBack.Raise();
    }

    private void Follow(IPointerSource pointer, Vector2 point)
    {
        ignoresHold &= pointer.IsDown;
        bool isHeld = pointer.IsDown && !ignoresHold;
        if (isHeld == isDown)
            return;

        isDown = isHeld;
        if (isDown)
        {
            PointerWentDown = true;
            Presses.Begin(point);
        }
        else
        {
            PointerWentUp = true;
            Presses.End(point, isClick: true);
        }
    }
}
