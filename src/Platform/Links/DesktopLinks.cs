using System.ComponentModel;
using System.Diagnostics;

namespace Kestrane.Platform;

/// <summary>Leaves it to the desktop which program opens a link.</summary>
public sealed class DesktopLinks : ILinks
{
    public bool Open(Uri address)
    {
        // The desktop would run a program just as readily as it shows a page.
        if (!address.IsAbsoluteUri || address.Scheme is not ("https" or "http" or "mailto"))
            return false;

        try
        {
            Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
