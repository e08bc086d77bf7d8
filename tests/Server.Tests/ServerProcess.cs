using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Kestrane.Server.Tests;

/// <summary>Runs the server as a separate program, which can be killed and started again at the same address.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly string folder;
    private readonly string[] arguments;
    private readonly int port = FreePort();
    private Process? process;

    /// <param name="arguments">Further arguments, after the port and the folder.</param>
    public ServerProcess(string folder, params string[] arguments) => (this.folder, this.arguments) = (folder, arguments);

    /// <summary>The server's key, passed in the environment; null for none.</summary>
    public string? Key { get; init; }

    public Uri Address => new($"http://127.0.0.1:{port}");

    public async Task Start()
    {
        string program = typeof(ServerHost).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, "--port", port.ToString(), "--data", folder, .. arguments])
        {
            RedirectStandardOutput = true,
        };
        // Services often run as a user without a home folder.
        start.Environment["HOME"] = "/dev/null/none";
        if (Key != null)
            start.Environment["FURROWMINT_KEY"] = Key;
        process = Process.Start(start)!;
        Assert.StartsWith("Ready", await process.StandardOutput.ReadLineAsync());
    }

    /// <summary>Ends the server without a warning: on Linux this is SIGKILL.</summary>
    public async Task Kill()
    {
        process!.Kill();
        await process.WaitForExitAsync();
        process.Dispose();
        process = null;
    }

    public void Dispose()
    {
        process?.Kill();
        process?.Dispose();
    }

    private static int FreePort()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }
}
