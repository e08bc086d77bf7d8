using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>The real game server in this process, with a data folder of its own. It can go away and come back as it was.</summary>
public sealed class StartedServer : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private readonly TimeProvider clock;
    private ServerHost? host;

    public StartedServer(TimeProvider clock)
    {
        this.clock = clock;
        Start();
    }

    public Uri Address { get; private set; } = new("http://127.0.0.1:0");
    public string Key { get; private set; } = "";

    /// <summary>At the same address as before.</summary>
    public void Start()
    {
        var options = new ServerOptions
        {
            DataFolder = folder,
            Port = Address.Port,
            Clock = clock,
            Assemblies = [typeof(ServerHost).Assembly, typeof(SampleMatch).Assembly]
        };
        host = Complete(() => ServerHost.Start(options));
        Address = host.Address;
        Key = host.Key;
    }

    public void Stop()
    {
        if (host is not { } running)
            return;

        host = null;
        Complete(async () =>
        {
            await running.DisposeAsync();
            return true;
        });
    }

    public void Dispose()
    {
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Reads or changes what the server knows of a player.</summary>
    internal T Look<T>(string player, Func<PlayerSession, T> look) =>
        Complete(() => host!.Database.Run(store => look(new PlayerSession(store, player))));

    /// <summary>On the pool, because the game's thread has no frames to go on with while a test is in here.</summary>
    private static T Complete<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
