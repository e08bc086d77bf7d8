using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>Opens links with the desktop's default programs.</summary>
public sealed class DesktopLinks : ILinks
{
    /// <summary>
    /// How long to wait for the program that opens links. Most desktops hand the address on at once. Where it runs on, there may be a browser
    /// whose window it waits for, or one that can't start.
    /// </summary>
    private static readonly TimeSpan longestSearch = TimeSpan.FromSeconds(3);

    public bool Open(Uri address)
    {
        bool isStarted = TryStart(address, out Process? opener);
        opener?.Dispose();
        return isStarted;
    }

    public async Task<bool> Show(Uri address)
    {
        if (!TryStart(address, out Process? opener))
            return false;

        using (opener)
        using (var limit = new CancellationTokenSource(longestSearch))
        {
            // Some desktops open the address without starting a process. Windows starts the browser itself, and has said at once if it can't.
            if (opener == null || OperatingSystem.IsWindows())
                return true;

            await opener.WaitForExitAsync(limit.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return opener is { HasExited: true, ExitCode: 0 };
        }
    }

    private static bool TryStart(Uri address, out Process? opener)
    {
        opener = null;

        // Other addresses are refused, because the desktop could run a program for them.
        if (!address.IsAbsoluteUri || address.Scheme is not ("https" or "http" or "mailto"))
            return false;

        try
        {
            opener = Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true });
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
