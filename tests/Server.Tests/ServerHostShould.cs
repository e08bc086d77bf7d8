namespace Kestrane.Server.Tests;

public class ServerHostShould
{
    [Fact]
    public async Task KeepItsSecretsToItsUser()
    {
        string parent = Directory.CreateTempSubdirectory("furrowmint-host-").FullName;
        string folder = Path.Combine(parent, "made by the server");
        string key;
        await using (ServerHost first = await ServerHost.Start(new ServerOptions { DataFolder = folder }))
        {
            key = first.Key;
            Assert.True(first.Address.IsLoopback);
            if (!OperatingSystem.IsWindows())
            {
                foreach (string file in Directory.GetFiles(folder))
                    Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
            }
        }

        await using (ServerHost second = await ServerHost.Start(new ServerOptions { DataFolder = folder }))
            Assert.Equal(key, second.Key);
        await using (ServerHost named = await ServerHost.Start(new ServerOptions { DataFolder = folder, Key = "chosen" }))
            Assert.Equal("chosen", named.Key);
        Directory.Delete(parent, recursive: true);
    }

    [Fact]
    public async Task StopWhileGamesAreConnected()
    {
        RunningServer server = await RunningServer.Start();
        using RawSocket socket = await RawSocket.Connect(server, await server.LogIn());

        await server.DisposeAsync().AsTask().WaitAsync(TimeSpan.FromSeconds(5));
    }
}
