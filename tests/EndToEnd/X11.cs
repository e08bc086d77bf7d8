using System.Runtime.InteropServices;

namespace Kestrane.EndToEnd;

/// <summary>Calls to the window system.</summary>
internal static partial class X11
{
    private const string LIBRARY = "libX11.so.6";
    private const string TESTS = "libXtst.so.6";
    private const int PIXELS = 2;
    private const int CLIENT_MESSAGE = 33;
    private const int EVENT_BYTES = 192;

    private static readonly nint display = XOpenDisplay(null);

    public static bool IsThere => display != 0;

    /// <summary>Captures a part of the window.</summary>
    public static Pixels Capture(nint window, int x, int y, int width, int height)
    {
        nint image = XGetImage(display, window, x, y, (uint)width, (uint)height, ~0u, PIXELS);
        if (image == 0)
            throw new InvalidOperationException("The window can't be captured.");

        int[] colors = new int[width * height];
        for (int i = 0; i < colors.Length; i++)
            colors[i] = (int)XGetPixel(image, i % width, i / width) & 0xFFFFFF;

        _ = XDestroyImage(image);
        return new Pixels(width, height, colors);
    }

    /// <summary>Presses or releases the mouse button directly. Starting a program for it could take any time on a busy machine.</summary>
    public static void HoldMouse(bool isDown)
    {
        _ = XTestFakeButtonEvent(display, 1, isDown ? 1 : 0, 0);
        _ = XFlush(display);
    }

    /// <summary>Asks the window to close, as a press of its close button does.</summary>
    public static unsafe void AskToClose(nint window)
    {
        // The fields are type, serial, whether it was sent, display, window, kind of message, format and message.
        nint* message = stackalloc nint[EVENT_BYTES / sizeof(nint)];
        new Span<byte>(message, EVENT_BYTES).Clear();
        message[0] = CLIENT_MESSAGE;
        message[4] = window;
        message[5] = XInternAtom(display, "WM_PROTOCOLS", 0);
        message[6] = 32;
        message[7] = XInternAtom(display, "WM_DELETE_WINDOW", 0);
        _ = XSendEvent(display, window, 0, 0, message);
        _ = XFlush(display);
    }

    [LibraryImport(LIBRARY, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport(LIBRARY, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(LIBRARY)]
    private static partial nint XGetImage(nint display, nint window, int x, int y, uint width, uint height, nuint planes, int format);

    [LibraryImport(LIBRARY)]
    private static partial nuint XGetPixel(nint image, int x, int y);

    [LibraryImport(LIBRARY)]
    private static partial int XDestroyImage(nint image);

    [LibraryImport(LIBRARY)]
    private static unsafe partial int XSendEvent(nint display, nint window, int propagate, nint mask, void* message);

    [LibraryImport(LIBRARY)]
    private static partial int XFlush(nint display);

    [LibraryImport(TESTS)]
    private static partial int XTestFakeButtonEvent(nint display, uint button, int isPress, nuint delay);
}
