using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>
/// Screens of double density have four pixels where a window counts one point. A window that doesn't ask for them is drawn with
/// one for each point and then enlarged, which is blurred. The graphics library never asks, and has no setting for it.
/// </summary>
internal static class DenseWindow
{
    private const int ALLOWS_DENSITY = 0x2000;

    /// <summary>For the windows opened from now on. False when the library opens them in another way: then they may be blurred.</summary>
    public static bool Allow()
    {
        FieldInfo? opener = typeof(Xna.Game).Assembly.GetType("Sdl+Window")?
            .GetField("SDL_CreateWindow", BindingFlags.NonPublic | BindingFlags.Static);
        if (opener is null || Delegate.CreateDelegate(opener.FieldType, ((Delegate)Open).Method, throwOnBindFailure: false) is not { } dense)
            return false;

        opener.SetValue(null, dense);
        return true;
    }

    private static nint Open(string title, int x, int y, int width, int height, int flags) =>
        SdlEvents.CreateWindow(title, x, y, width, height, flags | ALLOWS_DENSITY);
}
