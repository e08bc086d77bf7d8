using System.Net;
using System.Net.Sockets;
using System.Text.Json;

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

        // The token key signs sessions: with an empty or short one, sessions for any player could be forged.
        string tokenKey = Path.Combine(folder, "token.key");
        foreach (string guessable in (string[])["", "k"])
        {
            File.WriteAllText(tokenKey, guessable);
            await using (await ServerHost.Start(new ServerOptions { DataFolder = folder }))
                Assert.Equal(64, File.ReadAllText(tokenKey).Length);
        }
        Directory.Delete(parent, recursive: true);
    }

    /// <summary>All users of a computer can read a program's arguments, so the key isn't passed there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task TakeItsKeyFromAFileOrTheEnvironment(bool isInFile)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-key-").FullName, file = Path.Combine(folder, "chosen.key");
        await File.WriteAllTextAsync(file, "chosen\n");
        using (ServerProcess server = isInFile ? new(folder, "--key-file", file) : new(folder) { Key = "chosen" })
        {
            server.Start();
            Assert.NotNull(await LibraryClient.To(server.Address, "chosen", retries: 0).AuthenticateDeviceAsync("a new device"));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task ServePicturesAndNothingBesideThem()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        string folder = Path.Combine(server.Folder, "content", "pictures");
        Directory.CreateDirectory(folder);
        await File.WriteAllBytesAsync(Path.Combine(folder, "an island.png"), [1, 2, 3]);
        using HttpResponseMessage picture = await server.Http.GetAsync("/pictures/an%20island.png");
        Assert.Equal("image/png", picture.Content.Headers.ContentType!.MediaType);
        Assert.Equal([1, 2, 3], await picture.Content.ReadAsByteArrayAsync());

        foreach (string path in (string[])["/pictures/..%2F..%2Fserver.key", "/pictures/%2E%2E%2F%2E%2E%2Fserver.key", "/server.key"])
            Assert.Equal(HttpStatusCode.NotFound, (await server.Http.GetAsync(path)).StatusCode);
    }

    /// <summary>Content may come from others. What is unpacked can hold links, here to the key with which every login is signed.</summary>
    [Fact]
    public async Task FollowNoLinkOutOfTheContent()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        string content = Path.Combine(server.Folder, "content");
        foreach (string folder in (string[])["pictures", "files"])
        {
            Directory.CreateDirectory(Path.Combine(content, folder));
            File.CreateSymbolicLink(Path.Combine(content, folder, "face.png"), "../../token.key");
            File.CreateSymbolicLink(Path.Combine(content, folder, "style.png"), "../pages/pages.css");
            File.CreateSymbolicLink(Path.Combine(content, folder, "circle.png"), "circle.png");
        }
        Directory.Delete(Path.Combine(content, "configurations"), recursive: true);
        Directory.CreateSymbolicLink(Path.Combine(content, "configurations"), server.Folder);

        Assert.Equal(HttpStatusCode.NotFound, (await server.Http.GetAsync("/pictures/face.png")).StatusCode);
        Assert.Equal(HttpStatusCode.NotFound, (await server.Http.GetAsync("/pictures/circle.png")).StatusCode);
        Assert.Equal(HttpStatusCode.NotFound, (await server.Http.GetAsync("/configurations/token.key")).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await server.Http.GetAsync("/pictures/style.png")).StatusCode);
        (_, JsonElement files) = await server.Send("GET", "/files", null);
        Assert.Equal("style", Assert.Single(files.EnumerateObject()).Name);
    }

    [Fact]
    public async Task StopWhileGamesAreConnected()
    {
        RunningServer server = await RunningServer.Start();
        using RawSocket socket = await RawSocket.Connect(server, await server.LogIn());
        using var unfinished = new TcpClient();
        await unfinished.ConnectAsync(IPAddress.Loopback, server.Address.Port);
        await unfinished.GetStream().WriteAsync("GET /v2/acc"u8.ToArray());

        await server.DisposeAsync().AsTask().WaitAsync(RealTime.Patience);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public async Task EndQuietlyWhenItCantWriteItsData(bool isFolderGone, int lines)
    {
        RunningServer server = await RunningServer.Start();
        server.ExpectsErrors = true;
        TestPlayer ada = await server.LogIn();
        using RawSocket socket = await RawSocket.Connect(server, ada);
        if (isFolderGone)
            Directory.Delete(server.Folder, recursive: true);
        else
            await server.Look(ada, player => player.Store.Execute("PRAGMA query_only = ON"));

        await server.DisposeAsync();
        Assert.Equal(lines, server.Log.Lines.Sum(line => line.Trim().Split('\n').Length));
    }
}
