using Microsoft.Xna.Framework.Graphics;
using Microsoft.Xna.Framework.Input;
using SkiaSharp;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

internal sealed class GameWindow : Xna.Game, IScreen
{
    private const int MIN_WIDTH = 320;
    private const int MIN_HEIGHT = 480;
    private const int ICON_SIZE = 128;
    private const float SHARE_OF_DISPLAY = 0.88f;

    /// <summary>In seconds. A game that has filled the display at a lower resolution needs a while to put it back when the player leaves it.</summary>
    private const double SETTLING = 2d;

    private readonly GameHost host;
    private readonly Xna.GraphicsDeviceManager graphics;
    private readonly Splash splash;
    private readonly Tidying tidying = new();
    private SdlEvents? events;
    private FramePainter? painter;

    /// <summary>Pixels to a point of the window, in each direction.</summary>
    private float density = 1f;

    /// <summary>How tall the window may be on its display, in points, and whether it was no taller in the last frame.</summary>
    private int room;
    private bool fitted;

    /// <summary>When the player was last in another program.</summary>
    private double lastBehind = double.NegativeInfinity;

    /// <param name="splash">Is seen as soon as there is a window. Without one, the window stays hidden until <see cref="IScreen.Run"/>.</param>
    public GameWindow(GameHost host, Splash? splash = null)
    {
        this.host = host;
        graphics = new(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            SynchronizeWithVerticalRetrace = host.App.HasVerticalSync,
        };
        graphics.PreparingDeviceSettings += ChooseDevice;
        DenseWindow.Allow();
        SdlEvents.KeepEffects();
        Window.Title = host.App.Name;
        Window.AllowUserResizing = true;
        InactiveSleepTime = TimeSpan.Zero;
        Resize(host.App.WantedSize ?? ChooseSize());
        this.splash = splash ?? new Splash(host.Assets.Folder);
        this.splash.Paint(Size);
        if (splash is not null && SdlEvents.IsOnX11 && !host.App.IsFullScreen)
        {
            DenseWindow.OpenWith(splash, graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight, host.NoteFirstPicture);

            // The library centres a window that has no place of its own once more, by a size that it never had.
            Window.Position = Window.Position;
        }

        SetPace();
    }

    public Vector2 Size => painter is null
        ? new(graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight)
        : new(GraphicsDevice.PresentationParameters.BackBufferWidth, GraphicsDevice.PresentationParameters.BackBufferHeight);

    public bool HasFocus => events?.HasFocus ?? true;
    public bool IsMinimised => events?.IsMinimised ?? false;
    public int RefreshRate { get; private set; } = 60;

    public void Close() => Exit();

    public void Resize(Vector2 size)
    {
        graphics.PreferredBackBufferWidth = Math.Max(MIN_WIDTH, (int)(size.X / density));
        graphics.PreferredBackBufferHeight = Math.Max(MIN_HEIGHT, (int)(size.Y / density));
        if (painter is null)
            return;

        graphics.ApplyChanges();
        CountPixels();
    }

    public void ApplySettings()
    {
        SetPace();
        IsMouseVisible = host.Input.IsPointerShown;
        if (painter is null)
            return;

        if (graphics.IsFullScreen != host.App.IsFullScreen)
            ChangeFullScreen();
        if (graphics.SynchronizeWithVerticalRetrace == host.App.HasVerticalSync)
            return;

        graphics.SynchronizeWithVerticalRetrace = host.App.HasVerticalSync;
        Resize(Size);
    }

    public void Draw() => painter?.Draw();

    public Picture Capture()
    {
        if (painter is null)
            return new Picture();

        painter.DrawComplete();
        SKBitmap pixels = new(new SKImageInfo((int)Size.X, (int)Size.Y, SKColorType.Rgba8888, SKAlphaType.Opaque));
        byte[] colors = new byte[pixels.ByteCount];
        GraphicsDevice.GetBackBufferData(colors);
        colors.CopyTo(pixels.GetPixelSpan());
        return Picture.FromPixels(pixels);
    }

    protected override void LoadContent()
    {
        CountPixels();
        if (density != 1f)
            splash.Paint(Size);
        painter = new FramePainter(host, GraphicsDevice, splash);
        events = new SdlEvents(host.Input, Window.Handle);
        host.HasWindow = true;
        DriverAhead.LetGo();
        RefreshRate = SdlEvents.ReadRefreshRate(Window.Handle);
        SdlEvents.SetSmallestSize(Window.Handle, MIN_WIDTH, MIN_HEIGHT);
        host.Input.SetClipboard(SdlEvents.ReadClipboard, SdlEvents.WriteClipboard);
        host.Input.SetMotors(
            () => GamePad.GetCapabilities(Xna.PlayerIndex.One).HasLeftVibrationMotor,
            (heavy, light) => GamePad.SetVibration(Xna.PlayerIndex.One, heavy, light));
        Window.KeyDown += OnKeyDown;
        Window.KeyUp += OnKeyUp;
        Window.TextInput += OnTextInput;
        Window.ClientSizeChanged += OnSizeChanged;
        ApplySettings();
        ShowIcon().Forget("Showing the window's icon");
    }

    // The library may call Update several times to catch up, but Draw only once. So each frame on the screen is one of the game.
    protected override void Draw(Xna.GameTime gameTime)
    {
        CountPixels();
        FitDisplay();
        ReadGamepad();
        SdlEvents.KeepScreenOn(host.App.KeepsScreenOn || host.Input.IsPlayedByGamepad);
        host.RunFrame();

        // Before the next events are read: who has just chosen a text field may have typed meanwhile.
        events?.ExpectText(host.Input.IsTyping);
        tidying.Step(host.Clock.RealTime);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            Window.KeyDown -= OnKeyDown;
            Window.KeyUp -= OnKeyUp;
            Window.TextInput -= OnTextInput;
            Window.ClientSizeChanged -= OnSizeChanged;
            graphics.PreparingDeviceSettings -= ChooseDevice;
            events?.Dispose();
            painter?.Dispose();
        }

        base.Dispose(disposing);
    }

    private static void ChooseDevice(object? sender, Xna.PreparingDeviceSettingsEventArgs settings)
    {
        PresentationParameters parameters = settings.GraphicsDeviceInformation.PresentationParameters;
        // What one camera has drawn stays while the next one draws its shadows.
        parameters.RenderTargetUsage = RenderTargetUsage.PreserveContents;
    }

    /// <summary>A tall window, as the game was made for, that fits in the middle of the display, between the system's bars.</summary>
    private static Vector2 ChooseSize()
    {
        (int width, int height, int bars) = SdlEvents.ReadDisplay();
        float free = MathF.Min(height * SHARE_OF_DISPLAY, height - 2f * bars);
        float tall = MathF.Min(free, width * SHARE_OF_DISPLAY * 16f / 9f);
        return new(tall * 9f / 16f, tall);
    }

    /// <summary>The game's drawing "icon".</summary>
    private async Task ShowIcon()
    {
        string file = Path.Combine(host.Assets.Folder, "drawings", "icon.svg");
        if (!File.Exists(file))
            return;

        using SKBitmap? icon = await Task.Run(() => Picture.Open(file)?.Paint(ICON_SIZE, ICON_SIZE));
        if (icon is not null)
            SdlEvents.SetIcon(Window.Handle, icon);
    }

    /// <summary>The library takes the window's points for pixels, after each change of its size anew.</summary>
    private void CountPixels()
    {
        PresentationParameters picture = GraphicsDevice.PresentationParameters;
        (int width, int height, density) = SdlEvents.ReadPixels(Window.Handle);
        if (width <= 0 || height <= 0 || (width, height) == (picture.BackBufferWidth, picture.BackBufferHeight))
            return;

        (picture.BackBufferWidth, picture.BackBufferHeight) = (width, height);
        painter?.Resize();
    }

    /// <summary>At the display's own resolution: a change of that would move other programs' windows.</summary>
    private void ChangeFullScreen()
    {
        // The library comes back to the size that it was told, and not to the one that the player has given the window since.
        if (host.App.IsFullScreen)
            (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight) = (Window.ClientBounds.Width, Window.ClientBounds.Height);
        graphics.HardwareModeSwitch = false;
        graphics.IsFullScreen = host.App.IsFullScreen;
        graphics.ApplyChanges();
        CountPixels();
    }

    /// <summary>
    /// A window that came to a smaller display may be taller than that, with the build button out of sight. On Windows, it may also grow where the
    /// scale is larger. One that was too tall before is what the player wants.
    /// </summary>
    private void FitDisplay()
    {
        if (!HasFocus)
            lastBehind = host.Clock.RealTime;
        if (graphics.IsFullScreen || events is null)
            return;

        float tall = Size.Y / density;
        if (!events.WasMoved)
            fitted = tall <= room;
        if (host.Clock.RealTime - lastBehind < SETTLING || !events.TakeMove())
            return;

        // While the only display is switched off, there may be none.
        (int width, int height) = SdlEvents.ReadRoom(Window.Handle);
        if (height == 0)
            return;

        room = height;
        if (!fitted || tall <= room)
            return;

        Resize(Size * (MathF.Min(height, width * 16f / 9f) * SHARE_OF_DISPLAY / tall));
        SdlEvents.Centre(Window.Handle);
    }

    private void SetPace()
    {
        // Vertical sync limits the frame rate. Displays without it, such as virtual ones, need this limit.
        float rate = Math.Clamp(host.App.TargetFrameRate, 10, 1000);
        bool followsDisplay = host.App.HasVerticalSync && rate >= RefreshRate;
        TargetElapsedTime = TimeSpan.FromSeconds(followsDisplay ? 0.9f / RefreshRate : 1f / rate);
    }

    private void ReadGamepad()
    {
        GamePadState pad = GamePad.GetState(Xna.PlayerIndex.One);
        host.Input.SetGamepad(
            pad.IsConnected, new(pad.ThumbSticks.Left.X, pad.ThumbSticks.Left.Y), pad.Triggers.Right,
            pad.Buttons.A == ButtonState.Pressed);
    }

    private void OnKeyDown(object? sender, Xna.InputKeyEventArgs key) => host.Input.PressKey(key.Key, true);
    private void OnKeyUp(object? sender, Xna.InputKeyEventArgs key) => host.Input.PressKey(key.Key, false);
    private void OnTextInput(object? sender, Xna.TextInputEventArgs text) => host.Input.TypeLetter(text.Character);
    private void OnSizeChanged(object? sender, EventArgs e) => painter?.Resize();
}
