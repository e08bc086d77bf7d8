using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// On Linux, the graphics driver is loaded when the first window is made, which then takes several times as long. This loads it on
/// a thread of its own while the game gets ready.
/// </summary>
internal static partial class DriverAhead
{
    private const string WINDOWS = "libX11.so.6", GRAPHICS = "libGL.so.1";
    private const int VENDOR = 1;

    private static Task<nint> loading = Task.FromResult<nint>(0);

    public static void Load()
    {
        if (!OperatingSystem.IsLinux())
            return;

        loading = Task.Run(Connect);

        // A second start ends at once, and a program that ends while its driver is being loaded may crash.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => loading.GetAwaiter().GetResult();
    }

    /// <summary>
    /// Closes the early connection to the display. Call it when the window exists, because some displays start anew when their last
    /// connection ends.
    /// </summary>
    public static void LetGo() => Close().Forget("Closing the first connection to the display");

    private static async Task Close()
    {
        if (await loading is not 0 and var display)
            _ = CloseDisplay(display);
    }

    private static nint Connect()
    {
        try
        {
            _ = AllowThreads();
            nint display = OpenDisplay(0);

            // Asking for the driver's vendor loads the driver.
            if (display != 0)
                _ = QueryServer(display, 0, VENDOR);
            return display;
        }
        catch (Exception missing) when (missing is DllNotFoundException or EntryPointNotFoundException)
        {
            // Without these libraries, the window is opened in another way, without a head start.
            return 0;
        }
    }

    [LibraryImport(WINDOWS, EntryPoint = "XInitThreads")]
    private static partial int AllowThreads();

    [LibraryImport(WINDOWS, EntryPoint = "XOpenDisplay")]
    private static partial nint OpenDisplay(nint name);

    [LibraryImport(WINDOWS, EntryPoint = "XCloseDisplay")]
    private static partial int CloseDisplay(nint display);

    [LibraryImport(GRAPHICS, EntryPoint = "glXQueryServerString")]
    private static partial nint QueryServer(nint display, int screen, int what);
}
