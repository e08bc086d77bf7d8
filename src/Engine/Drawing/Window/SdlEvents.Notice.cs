using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>The window of a <see cref="Notice"/>.</summary>
internal sealed unsafe partial class SdlEvents
{
    private const uint QUIT = 0x100;
    private const byte EXPOSED = 3, CLOSED = 14;
    private const int RETURN = 13, ESCAPE = 27, ENTER = 0x40000058;
    private const int CENTRED = 0x2FFF0000, HIDDEN = 0x8;
    private const int EVENT_BYTES = 56;

    /// <summary>
    /// Shows a picture in a window of its own, without the graphics driver, until the player closes it: by its cross, a click, Return or Escape.
    /// False if it can't be seen.
    /// </summary>
    /// <param name="paint">Is told the display's height.</param>
    public static bool ShowUntilClosed(string title, Func<int, SKBitmap> paint)
    {
        // Left to choose, the library would open a window that nobody sees where there is no display.
        if (OpenDisplay("x11") != 0)
            return false;

        try
        {
            return ShowUntilClosed(title, paint, GetCurrentDisplayMode(0, out DisplayMode display) == 0 ? display.Height : 0);
        }
        finally
        {
            CloseDisplay();
        }
    }

    private static bool ShowUntilClosed(string title, Func<int, SKBitmap> paint, int displayHeight)
    {
        using SKBitmap picture = paint(displayHeight);
        nint window = CreateWindow(title, CENTRED, CENTRED, picture.Width, picture.Height, HIDDEN);
        if (window == 0)
            return false;

        bool isShown = ShowPicture(window, picture);
        byte* heard = stackalloc byte[EVENT_BYTES];
        while (isShown && WaitEvent(heard) != 0 && !IsClosing(heard))
            if (*(uint*)heard == WINDOW && heard[12] == EXPOSED)
                ShowPicture(window, picture);

        DestroyWindow(window);
        return isShown;
    }

    private static bool IsClosing(byte* data) => *(uint*)data switch
    {
        QUIT => true,
        WINDOW => data[12] == CLOSED,
        KEY_DOWN => *(int*)(data + 20) is RETURN or ENTER or ESCAPE,
        BUTTON_UP => data[16] == LEFT_BUTTON,
        _ => false
    };

    [LibraryImport(LIBRARY, EntryPoint = "SDL_VideoInit", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int OpenDisplay(string driver);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_VideoQuit")]
    private static partial void CloseDisplay();

    [LibraryImport(LIBRARY, EntryPoint = "SDL_WaitEvent")]
    private static partial int WaitEvent(byte* data);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_DestroyWindow")]
    private static partial void DestroyWindow(nint window);
}
