using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Kestrane.Server.Tests;

/// <summary>The server as a program of its own, which can be killed and started again at the same address.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly string folder;
    private readonly int port = FreePort();
    private Process? process;

    public ServerProcess(string folder) => this.folder = folder;

    public Uri Address => new($"http://127.0.0.1:{port}");

    public async Task Start()
    {
        string program = typeof(ServerHost).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, "--port", port.ToString(), "--data", folder]) { RedirectStandardOutput = true };
        process = Process.Start(start)!;
        Assert.StartsWith("Ready", await process.StandardOutput.ReadLineAsync());
    }

    /// <summary>Without a warning: on Linux this is SIGKILL.</summary>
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
