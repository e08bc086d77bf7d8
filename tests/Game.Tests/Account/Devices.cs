using Kestrane.Platform;
using Kestrane.Stage;

namespace Kestrane.Tests.Account;

/// <summary>Named devices with data of their own, on one server.</summary>
public abstract class Devices : IDisposable
{
    protected Devices(TimeProvider? clock = null, Func<string, string, string>? changeContent = null) =>
        Server = new StartedServer(clock ?? HeadlessGame.Today, changeContent);

    protected StartedServer Server { get; }

    protected Installation Open(
        string device = "device", PlatformServices? platform = null, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) =>
        new(Server, Path.Combine(Server.PlayerFolder, device), platform, wrapTransport);

    public void Dispose()
    {
        Server.Dispose();
        GC.SuppressFinalize(this);
    }
}
