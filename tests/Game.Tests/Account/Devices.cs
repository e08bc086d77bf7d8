using Kestrane.Platform;
using Kestrane.Stage;

namespace Kestrane.Tests.Account;

/// <summary>Devices by name, each with its own data, that play on one server.</summary>
public abstract class Devices : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("devices-").FullName;

    protected Devices(TimeProvider? clock = null, Func<string, string, string>? changeContent = null) =>
        Server = new StartedServer(clock ?? TimeProvider.System, changeContent);

    protected StartedServer Server { get; }

    protected Installation Open(
        string device = "device", PlatformServices? platform = null, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null) =>
        new(Server, Directory.CreateDirectory(Path.Combine(folder, device)).FullName, platform, wrapTransport);

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
