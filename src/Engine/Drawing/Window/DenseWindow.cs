using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>
/// Screens of double density have four pixels where a window counts one point. A window that doesn't ask for them is drawn with
/// one for each point and then enlarged, which is blurred. The graphics library never asks, and has no setting for it. It also
/// keeps the window hidden until the graphics driver can draw, which takes as long again as all before.
/// </summary>
internal static class DenseWindow
{
    private const int ALLOWS_DENSITY = 0x2000, SHOWS_GRAPHICS = 0x2, CAN_BE_RESIZED = 0x20;

    private static (Splash Splash, int Width, int Height, Action OnSeen)? first;

    /// <summary>
    /// Has all windows from now on use the display's full resolution. False when the library opens windows in an unknown way; they may be
    /// blurred then.
    /// </summary>
    public static bool Allow()
    {
        FieldInfo? opener = typeof(Xna.Game).Assembly.GetType("Sdl+Window")?
            .GetField("SDL_CreateWindow", BindingFlags.NonPublic | BindingFlags.Static);
        if (opener is null || Delegate.CreateDelegate(opener.FieldType, ((Delegate)Open).Method, throwOnBindFailure: false) is not { } dense)
            return false;

        opener.SetValue(null, dense);
        return true;
    }

    /// <summary>The next window that is drawn to opens in that size, and shows the splash at once if it can.</summary>
    public static void OpenWith(Splash splash, int width, int height, Action onSeen) => first = (splash, width, height, onSeen);

    private static nint Open(string title, int x, int y, int width, int height, int flags)
    {
        if ((flags & SHOWS_GRAPHICS) == 0 || first is not { } wanted)
            return SdlEvents.CreateWindow(title, x, y, width, height, flags | ALLOWS_DENSITY);

        first = null;
        nint window = SdlEvents.CreateWindow(title, x, y, wanted.Width, wanted.Height, flags | ALLOWS_DENSITY | CAN_BE_RESIZED);
        if (window != 0 && wanted.Splash.ShowIn(window))
            wanted.OnSeen();
        return window;
    }
}
