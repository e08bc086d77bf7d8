using System.Net.Sockets;

namespace Kestrane;

/// <summary>
/// The screen, for one test at a time of all test programs: windows open in the same place, and who presses or looks there would meet
/// that of another test. A name that no file holds stands for it, and is free again even if its owner is killed.
/// </summary>
internal sealed class RealScreen : IDisposable
{
    private static readonly TimeSpan pause = TimeSpan.FromMilliseconds(2);

    private readonly Socket owner = new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    public RealScreen()
    {
        // Only there do tests press in a real window.
        if (!OperatingSystem.IsLinux())
            return;

        var name = new UnixDomainSocketEndPoint($"\0furrowmint-tests-{Environment.GetEnvironmentVariable("DISPLAY")}");
        while (!TryBind(name))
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
