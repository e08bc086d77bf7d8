using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>Opens links with the desktop's default programs.</summary>
public sealed class DesktopLinks : ILinks
{
    /// <summary>
    /// How long to wait for an error of the program that opens links. It reports a missing browser sooner; without an error, it may run as
    /// long as the browser.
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

        // Some desktops open the address without starting a process.
        if (opener == null)
            return true;

        using (opener)
        using (var limit = new CancellationTokenSource(longestSearch))
        {
            await opener.WaitForExitAsync(limit.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            return !opener.HasExited || opener.ExitCode == 0;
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
