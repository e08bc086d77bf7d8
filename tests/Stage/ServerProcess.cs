using System.Diagnostics;
using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>The game server in its own process. It can be killed at any moment, and started again with the same data.</summary>
public sealed class ServerProcess : IDisposable
{
    private const string READY = "Ready at ";

    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private Process? process;

    public ServerProcess() => Start();

    public Uri Address { get; private set; } = new("http://127.0.0.1:0");
    public string Key { get; } = Guid.NewGuid().ToString("N");
    public bool IsRunning => process is { HasExited: false };

    /// <summary>Starts the server, at the same address as before. Returns when it accepts calls.</summary>
    public void Start()
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Kestrane.Server.dll");
        string[] arguments = [program, "--data", folder, "--key", Key, "--port", Address.Port.ToString(), "--dev"];
        process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;

        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (!line.StartsWith(READY, StringComparison.Ordinal))
                continue;

            Address = new Uri(line[READY.Length..]);
            return;
        }

        throw new InvalidOperationException("The server didn't start.");
    }

    /// <summary>Kills the server, so that it can't finish anything.</summary>
    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    /// <summary>Reads or changes a player's data after the server was killed.</summary>
    internal T Look<T>(string player, Func<PlayerSession, T> look) => Task.Run(async () =>
    {
        await using ServerHost host = await ServerHost.Start(new ServerOptions { DataFolder = folder });
        return await host.Database.Run(store => look(new PlayerSession(store, player)));
    }).GetAwaiter().GetResult();

    public void Dispose()
    {
        Kill();
        Directory.Delete(folder, recursive: true);
    }
}
