using System.Diagnostics;
using System.Net.Sockets;

namespace Kestrane;

/// <summary>
/// Gives the screen to one test at a time, across all test programs. Windows open in the same place, so a test would otherwise press or
/// look at the window of another one. The lock is a name without a file, which the system frees even if its owner is killed.
/// </summary>
internal sealed class RealScreen : IDisposable
{
    private static readonly TimeSpan pause = TimeSpan.FromMilliseconds(2), patience = TimeSpan.FromMinutes(10);

    private readonly Socket owner = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    public RealScreen()
    {
        // Tests press buttons in a real window only on Linux.
        if (!OperatingSystem.IsLinux())
            return;

        var name = new UnixDomainSocketEndPoint($"\0furrowmint-tests-{Environment.GetEnvironmentVariable("DISPLAY")}");
        long start = Stopwatch.GetTimestamp();

        // Whoever has had the screen for so long doesn't press anything any more.
        while (!TryBind(name) && Stopwatch.GetElapsedTime(start) < patience)
            Task.Delay(pause, TimeProvider.System).GetAwaiter().GetResult();
    }

    public void Dispose() => owner.Dispose();

    private bool TryBind(UnixDomainSocketEndPoint name)
    {
        try
        {
            owner.Bind(name);
            return true;
        }
        catch (SocketException taken) when (taken.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            return false;
        }
    }
}
