using System.Diagnostics;
using Kestrane.Server;

namespace Kestrane;

/// <summary>The game server in its own process. It can be killed at any moment, and started again with the same data.</summary>
/// <param name="folder">The folder of its data; null for one of its own, which goes with it.</param>
/// <param name="arguments">Further arguments of the program.</param>
internal sealed class ServerProcess(string? folder = null, params string[] arguments) : IDisposable
{
    private const string READY = "Ready at ";

    private readonly string data = folder ?? Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private Process? process;

    public Uri Address { get; private set; } = new("http://127.0.0.1:0");

    /// <summary>The server's key, unless the arguments name another.</summary>
    public string Key { get; init; } = Guid.NewGuid().ToString("N");

    /// <summary>Starts the server, at the same address as before. Returns when it accepts calls.</summary>
    public void Start()
    {
        string program = typeof(ServerHost).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, "--data", data, "--port", $"{Address.Port}", .. arguments])
        {
            RedirectStandardOutput = true,
        };
        start.Environment["FURROWMINT_KEY"] = Key;

        // Services often run as a user without a home folder.
        start.Environment["HOME"] = "/dev/null/none";
        process = Process.Start(start)!;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (!line.StartsWith(READY, StringComparison.Ordinal))
                continue;

            Address = new Uri(line[READY.Length..]);
            return;
        }

        throw new InvalidOperationException("The server didn't start.");
    }

    /// <summary>Ends the server without a warning, so that it can't finish anything.</summary>
    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    /// <summary>Reads or changes a player's data after the server was killed.</summary>
    public T Look<T>(string player, Func<PlayerSession, T> look) => Task.Run(async () =>
    {
        await using ServerHost host = await ServerHost.Start(new ServerOptions { DataFolder = data });
        return await host.Database.Run(store => look(new PlayerSession(store, player)));
    }).GetAwaiter().GetResult();

    public void Dispose()
    {
        Kill();
        if (folder == null)
            Directory.Delete(data, recursive: true);
    }
}
