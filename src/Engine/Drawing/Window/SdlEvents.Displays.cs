using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>The displays, and the window's place on them.</summary>
internal sealed unsafe partial class SdlEvents
{
    private const int CENTRED = 0x2FFF0000;

    /// <summary>The refresh rate of the display with that window; 60 if it isn't known.</summary>
    public static int ReadRefreshRate(nint window) =>
        GetCurrentDisplayMode(GetWindowDisplayIndex(window), out DisplayMode mode) == 0 && mode.RefreshRate > 0 ? mode.RefreshRate : 60;

    /// <summary>
    /// The size of the display with that window, or on which a new one opens, and the height of its bars, such as the Dock, at its top or bottom: the
    /// larger of both, or 0 if it isn't known.
    /// </summary>
    public static (int Width, int Height, int Bars) ReadDisplay(nint window = 0)
    {
        // On Linux, windows open where the pointer is, elsewhere on the first display.
        int* pointer = stackalloc int[2];
        _ = GetPointer(pointer, pointer + 1);
        int number = Math.Max(0, window != 0 ? GetWindowDisplayIndex(window) : OperatingSystem.IsLinux() ? FindDisplay(pointer) : 0);

        _ = GetDisplayBounds(number, out Area display);
        int bars = GetUsableBounds(number, out Area free) == 0 && free.Height > 0
            ? Math.Max(free.Y - display.Y, display.Y + display.Height - free.Y - free.Height) : 0;
        return (display.Width, display.Height, bars);
    }

    /// <summary>Moves the window to the middle of its display.</summary>
    public static void Centre(nint window)
    {
        int place = CENTRED | Math.Max(0, GetWindowDisplayIndex(window));
        SetWindowPosition(window, place, place);
    }

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetWindowDisplayIndex")]
    private static partial int GetWindowDisplayIndex(nint window);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetCurrentDisplayMode")]
    private static partial int GetCurrentDisplayMode(int display, out DisplayMode mode);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetGlobalMouseState")]
    private static partial uint GetPointer(int* x, int* y);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetPointDisplayIndex")]
    private static partial int FindDisplay(int* point);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetDisplayBounds")]
    private static partial int GetDisplayBounds(int display, out Area bounds);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_GetDisplayUsableBounds")]
    private static partial int GetUsableBounds(int display, out Area bounds);

    [LibraryImport(LIBRARY, EntryPoint = "SDL_SetWindowPosition")]
    private static partial void SetWindowPosition(nint window, int x, int y);

    [StructLayout(LayoutKind.Sequential)]
    private struct DisplayMode
    {
        public uint Format;
        public int Width;
        public int Height;
        public int RefreshRate;
        public nint DriverData;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Area
    {
        public int X;
        public int Y;
        public int Width;
        public int Height;
    }
}
