using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>Leaves it to the desktop which program opens a link.</summary>
public sealed class DesktopLinks : ILinks
{
    /// <summary>A desktop that finds no program says so sooner; a browser may run for hours.</summary>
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

        // Some desktops hand the address over without a process of their own.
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

        // The desktop would run a program just as readily as it shows a page.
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
