using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// Receives the window system's events about mouse and window as they happen. The graphics library only looks at the mouse once a frame, so
/// it misses shorter clicks.
/// </summary>
internal sealed unsafe partial class SdlEvents : IDisposable
{
    /// <summary>The library's files, as the graphics library brings them.</summary>
    public const string ON_WINDOWS = "SDL2.dll", ON_MACOS = "libSDL2-2.0.0.dylib", ON_LINUX = "libSDL2-2.0.so.0";

    private const string LIBRARY = "SDL2";
    private const uint DISPLAYS = 0x150, WINDOW = 0x200, KEY_DOWN = 0x300, KEY_UP = 0x301;
    private const uint MOTION = 0x400, BUTTON_DOWN = 0x401, BUTTON_UP = 0x402, WHEEL = 0x403;
    private const byte APPEARED = 1, VANISHED = 2, MINIMIZED = 7, MAXIMIZED = 8, RESTORED = 9;
    private const byte FOCUS_GAINED = 12, FOCUS_LOST = 13, DISPLAY_CHANGED = 18;
    private const byte LEFT_BUTTON = 1;
    private const uint WARNING = 0x20;

    /// <summary>Places on the keyboard, and the last code of a key that English keyboards have by letter.</summary>
    private const int PLACE_OF_A = 4, PLACE_OF_Z = 29, LAST_ENGLISH = 127;

    /// <summary>
    /// What the library calls a notch of the wheel. On macOS, fingers turn one on every 10 points of their way over a touchpad, and a fast wheel
    /// several at once.
    /// </summary>
    private static readonly float notch = OperatingSystem.IsMacOS() ? 0.25f : 1f;

    private readonly Input input;
    private readonly nint window;
    private readonly GCHandle self;
    private bool isMaximised;

    static SdlEvents() => NativeLibrary.SetDllImportResolver(typeof(SdlEvents).Assembly, static (name, assembly, path) =>
        name != LIBRARY ? 0
        : NativeLibrary.Load(OperatingSystem.IsWindows() ? ON_WINDOWS : OperatingSystem.IsMacOS() ? ON_MACOS : ON_LINUX, assembly, path));

    /// <summary>Call it when the window exists.</summary>
    public SdlEvents(Input input, nint window)
    {
        this.input = input;
        this.window = window;
        self = GCHandle.Alloc(this);

        // As in other programs, the press that brings a window to the front counts in it. On macOS, it doesn't.
        if (!OperatingSystem.IsMacOS())
            SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");

        // The graphics library lets gamepads play here, too, while the player is in another program.
        SetHint("SDL_JOYSTICK_ALLOW_BACKGROUND_EVENTS", "0");

        // Windows would hide which words an input method offers, and nobody can write Chinese or Japanese like that.
        SetHint("SDL_IME_SHOW_UI", "1");
        AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
    }

    /// <summary>True until the window system says otherwise; one without a window manager never says anything.</summary>
    public bool HasFocus { get; private set; } = true;
    public bool IsMinimised { get; private set; }

    /// <summary>The window has come to a display, its first one or another, or displays were plugged in or out. See <see cref="TakeMove"/>.</summary>
    public bool WasMoved { get; private set; } = true;

    /// <summary>Only on X11 can a window be drawn to both with the graphics driver and without.</summary>
    public static bool IsOnX11 => Marshal.PtrToStringUTF8(GetVideoDriver()) == "x11";

    /// <summary>
    /// Leaves the desktop its shadows and effects. On X11, the library would have KDE turn them off for all programs while the game is open. Call it
    /// before there is a window.
    /// </summary>
    public static void KeepEffects() => SetHint("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");

    /// <summary>
    /// The size of what is drawn, in pixels, and how many of them are one point in each direction: the window's own size and
    /// the pointer's place count points.
    /// </summary>
    public static (int Width, int Height, float Density) ReadPixels(nint window)
    {
        GetWindowSize(window, out int points, out _);
        GetDrawableSize(window, out int width, out int height);
        return (width, height, points > 0 && width > 0 ? (float)width / points : 1f);
    }

    /// <summary>Shows a message box, and returns when the player has closed it. Needs no window, and does nothing without a screen.</summary>
    public static void ShowMessage(string title, string text) => ShowSimpleMessageBox(WARNING, title, text, 0);

    public static void SetSmallestSize(nint window, int width, int height) => SetWindowMinimumSize(window, width, height);

    /// <summary>Shows the window with that picture, without the graphics driver. On X11, the picture is on the display when this returns.</summary>
    public static bool ShowPicture(nint window, SKBitmap picture)
    {
        // Otherwise the library would ask the graphics driver after all.
        SetHint("SDL_FRAMEBUFFER_ACCELERATION", "0");
        nint surface = GetWindowSurface(window);
        if (surface == 0)
            return false;

        nint pixels = CreateSurface(picture);
        _ = CopySurface(pixels, 0, surface, 0);
        FreeSurface(pixels);
        ShowWindow(window);
        bool isShown = UpdateWindowSurface(window) == 0;
        _ = DestroyWindowSurface(window);
        return isShown;
    }

    public static void SetIcon(nint window, SKBitmap icon)
    {
        // The window keeps a copy.
        nint surface = CreateSurface(icon);
        SetWindowIcon(window, surface);
        FreeSurface(surface);
    }

    private static nint CreateSurface(SKBitmap picture) =>
        CreateSurface(picture.GetPixels(), picture.Width, picture.Height, 32, picture.RowBytes, 0xff, 0xff00, 0xff0000, 0xff000000);

    public static void KeepScreenOn(bool isOn)
    {
        if (isOn)
            DisableScreenSaver();
        else
            EnableScreenSaver();
    }

    /// <summary>The text on the clipboard; empty if there is none.</summary>
    public static string ReadClipboard()
    {
        nint text = GetClipboardText();
        try
        {
            return Marshal.PtrToStringUTF8(text) ?? "";
        }
        finally
        {
            Free(text);
        }
    }

    public static void WriteClipboard(string text) => SetClipboardText(text);

    /// <param name="change">The number by which the library tells what has become of the window.</param>
    public static bool IsMinimisedAfter(byte change, bool isMinimised) => change switch
    {
        VANISHED or MINIMIZED => true,

        // On macOS, a window that comes back from the Dock appears, but isn't restored.
        APPEARED or MAXIMIZED or RESTORED or FOCUS_GAINED => false,
        _ => isMinimised
    };

    /// <summary>True once after <see cref="WasMoved"/>, as soon as the player lets the window go.</summary>
    public bool TakeMove()
    {
        bool isOver = WasMoved && !IsMinimised && !isMaximised && GetPointer(null, null) == 0;
        WasMoved &= !isOver;
        return isOver;
    }

    /// <summary>
    /// Whether a text field has the keyboard. The library always expects a text unless told otherwise, and an input method, such as for Japanese,
    /// then keeps the space bar to itself. Call it in each frame: it does nothing until the window has the focus.
    /// </summary>
    public void ExpectText(bool isExpected)
    {
        if (GetFocusedWindow() != window || IsTextExpected() != 0 == isExpected)
            return;

        if (isExpected)
            StartText();
        else
            StopText();
    }

    public void Dispose()
    {
        RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Watch(nint self, byte* data)
    {
        (GCHandle.FromIntPtr(self).Target as SdlEvents)?.Hear(data);
        return 1;
    }

    /// <summary>The numbers after <paramref name="data"/> are places within SDL's event structures.</summary>
    private void Hear(byte* data)
    {
        switch (*(uint*)data)
        {
            case MOTION:
                input.MoveMouse(ToPoint(data + 20));
                break;
            case BUTTON_DOWN or BUTTON_UP when data[16] == LEFT_BUTTON:
                input.PressMouse(*(uint*)data == BUTTON_DOWN, ToPoint(data + 20));
                break;
            case WHEEL:
                input.TurnWheel(*(Vector2*)(data + 28) * notch);
                break;
            case KEY_DOWN or KEY_UP:
                NameLetter((int*)(data + 16), (int*)(data + 20));
                break;
            case WINDOW:
                HearWindow(data[12]);
                break;
            case DISPLAYS:
                WasMoved = true;
                break;
        }
    }

    /// <summary>The graphics library knows no Cyrillic or Greek keys. As in other programs, Ctrl+V is where it is on an English keyboard then.</summary>
    private static void NameLetter(int* place, int* key)
    {
        if (*place is >= PLACE_OF_A and <= PLACE_OF_Z && *key > LAST_ENGLISH)
            *key = 'a' + *place - PLACE_OF_A;
    }

    private void HearWindow(byte change)
    {
        IsMinimised = IsMinimisedAfter(change, IsMinimised);
        if (change is MINIMIZED or MAXIMIZED or RESTORED)
            isMaximised = change == MAXIMIZED;
        WasMoved |= change == DISPLAY_CHANGED;
        if (change is not (FOCUS_GAINED or FOCUS_LOST))
            return;

        HasFocus = change == FOCUS_GAINED;
        if (!HasFocus)
            input.LoseFocus();
    }

    private Vector2 ToPoint(byte* place)
    {
        (_, int height, float density) = ReadPixels(window);
        return new(*(int*)place * density, height - *(int*)(place + 4) * density);
    }

    [LibraryImport(LIBRARY, EntryPoint = "SDL_AddEventWatch")]
    private static partial void AddEventWatch(delegate* unmanaged[Cdecl]<nint, byte*, int> watch, nint data);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_DelEventWatch")]
    private static partial void RemoveEventWatch(delegate* unmanaged[Cdecl]<nint, byte*, int> watch, nint data);

    /// <summary>Null if the driver of the current window has none of that name.</summary>
    [LibraryImport(LIBRARY, EntryPoint = "SDL_GL_GetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint FindGraphicsFunction(string name);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_CreateWindow", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint CreateWindow(string title, int x, int y, int width, int height, int flags);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_ShowSimpleMessageBox", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int ShowSimpleMessageBox(uint kind, string title, string text, nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetWindowSize")]
    private static partial void GetWindowSize(nint window, out int width, out int height);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GL_GetDrawableSize")]
    private static partial void GetDrawableSize(nint window, out int width, out int height);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetCurrentVideoDriver")]
    private static partial nint GetVideoDriver();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_SetHint", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetHint(string name, string value);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_ShowWindow")]
    private static partial void ShowWindow(nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetWindowSurface")]
    private static partial nint GetWindowSurface(nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_UpperBlit")]
    private static partial int CopySurface(nint from, nint fromArea, nint to, nint toArea);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_UpdateWindowSurface")]
    private static partial int UpdateWindowSurface(nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_DestroyWindowSurface")]
    private static partial int DestroyWindowSurface(nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_SetWindowMinimumSize")]
    private static partial void SetWindowMinimumSize(nint window, int width, int height);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_CreateRGBSurfaceFrom")]
    private static partial nint CreateSurface(
        nint pixels, int width, int height, int depth, int pitch, uint redMask, uint greenMask, uint blueMask, uint alphaMask);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_SetWindowIcon")]
    private static partial void SetWindowIcon(nint window, nint surface);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_FreeSurface")]
    private static partial void FreeSurface(nint surface);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetClipboardText")]
    private static partial nint GetClipboardText();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_SetClipboardText", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetClipboardText(string text);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetKeyboardFocus")]
    private static partial nint GetFocusedWindow();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_IsTextInputActive")]
    private static partial int IsTextExpected();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_StartTextInput")]
    private static partial void StartText();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_StopTextInput")]
    private static partial void StopText();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_free")]
    private static partial void Free(nint memory);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_EnableScreenSaver")]
    private static partial void EnableScreenSaver();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_DisableScreenSaver")]
    private static partial void DisableScreenSaver();
}
