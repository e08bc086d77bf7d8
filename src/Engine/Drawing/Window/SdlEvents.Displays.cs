using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>The displays, and the window's place on them.</summary>
internal sealed unsafe partial class SdlEvents
{
    /// <summary>The refresh rate of the display with that window; 60 if it isn't known.</summary>
    public static int ReadRefreshRate(nint window) =>
        GetCurrentDisplayMode(GetWindowDisplayIndex(window), out DisplayMode mode) == 0 && mode.RefreshRate > 0 ? mode.RefreshRate : 60;

    /// <summary>
    /// The size of the display on which a new window opens, and the height of its bars, such as the Dock, at its top or bottom: the larger of both, or
    /// 0 if it isn't known.
    /// </summary>
    public static (int Width, int Height, int Bars) ReadDisplay()
    {
        // On Linux, windows open where the pointer is, elsewhere on the first display.
        int* pointer = stackalloc int[2];
        _ = GetPointer(pointer, pointer + 1);
        int number = OperatingSystem.IsLinux() ? Math.Max(0, FindDisplay(pointer)) : 0;

        _ = GetDisplayBounds(number, out Area display);
        int bars = GetUsableBounds(number, out Area free) == 0 && free.Height > 0
            ? Math.Max(free.Y - display.Y, display.Y + display.Height - free.Y - free.Height) : 0;
        return (display.Width, display.Height, bars);
    }

    /// <summary>The size of what the system's bars leave of the display with that window; 0 if there is no display.</summary>
    public static (int Width, int Height) ReadRoom(nint window)
    {
        Area free = FindFree(window);
        return (free.Width, free.Height);
    }

    /// <summary>Moves the window to the middle of what is free of its display.</summary>
    public static void Centre(nint window)
    {
        Area free = FindFree(window);
        GetWindowSize(window, out int width, out int height);
        SetWindowPosition(window, free.X + (free.Width - width) / 2, free.Y + (free.Height - height) / 2);
    }

    /// <summary>On X11, the library doesn't learn of a new resolution. What is free is right all the same, unlike the display's own size.</summary>
    private static Area FindFree(nint window)
    {
        int number = Math.Max(0, GetWindowDisplayIndex(window));
        if (GetUsableBounds(number, out Area free) != 0 || free.Height <= 0)
            _ = GetDisplayBounds(number, out free);
        return free;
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
