using System.Globalization;
using System.Text;
using System.Text.Json;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Server.Tests;

/// <summary>A server for one test, with a temporary folder and a fake clock that starts on the same day in each run.</summary>
public sealed class RunningServer : IAsyncDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private ServerHost host = null!;
    private bool isForDevelopers, isShared, takesTrialMoney;
    private string? content, addressHeader;

    private int starts;

    private RunningServer()
    {
    }

    /// <summary>The seed of all random numbers in this run. The environment variable LUCK sets it.</summary>
    public static int Seed { get; } = int.TryParse(Environment.GetEnvironmentVariable("LUCK"), out int chosen) ? chosen : 1;

    /// <summary>The clock begins on the day in the environment variable DAY, as in the tests of the game.</summary>
    public FakeTimeProvider Clock { get; } = new(DateTimeOffset.Parse(
        Environment.GetEnvironmentVariable("DAY") ?? "2026-01-22 13:00", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal));

    internal RecordedLog Log { get; } = new();

    /// <summary>Otherwise the call that makes the server log something throws.</summary>
    public bool ExpectsErrors { get; set; }

    public HttpClient Http { get; private set; } = null!;

    public Uri Address => host.Address;

    public string Key => host.Key;

    public string KeyHeader => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(Key + ":"));

    public string Folder => folder;

    /// <param name="changeContent">Gets the path and text of each content file, and returns the text to use. It has to change at least one.</param>
    /// <param name="hasOwnContent">
    /// Whether the content is copied into the folder "content" of <see cref="Folder"/>, where the test can add to it.
    /// </param>
    public static async Task<RunningServer> Start(
        bool isForDevelopers = false, Func<string, string, string>? changeContent = null, bool hasOwnContent = false, bool isShared = false,
        bool takesTrialMoney = false, string? addressHeader = null)
    {
        var server = new RunningServer
        {
            isForDevelopers = isForDevelopers,
            isShared = isShared,
            takesTrialMoney = takesTrialMoney,
            addressHeader = addressHeader,
        };
        server.ExpectsErrors = hasOwnContent || changeContent != null;
        try
        {
            if (server.ExpectsErrors)
                server.CopyContent(changeContent);
            await server.StartHost();
            return server;
        }
        catch
        {
            // The server has refused the content, so there is none to dispose.
            Directory.Delete(server.folder, recursive: true);
            throw;
        }
    }

    public async Task Restart()
    {
        await StopHost();
        await StartHost();
    }

    /// <summary>
    /// Restarts the server after <paramref name="change"/> has run on its files. Returns the exception if the server found its
    /// database damaged and went on from the backup, else null.
    /// </summary>
    public async Task<DamagedDatabaseException?> RestartAfter(Action change)
    {
        await StopHost();
        change();
        try
        {
            await StartHost();
            return null;
        }
        catch (DamagedDatabaseException damage)
        {
            await damage.GoOnFromLastCopy();
            await StartHost();
            return damage;
        }
    }

    /// <summary>Logs in with that device, or with a new one if it's null.</summary>
    public async Task<TestPlayer> LogIn(string? device = null, string variables = "{}")
    {
        device ??= Guid.NewGuid().ToString();
        (int status, JsonElement login) = await Send(
            "POST", "/v2/account/authenticate/device?create=true&", KeyHeader, $$"""{"id":"{{device}}","vars":{{variables}}}""");
        Assert.Equal(200, status);
        return new TestPlayer(this, login);
    }

    /// <summary>Sends a request without a content type, as the game's library does.</summary>
    public async Task<(int Status, JsonElement Body)> Send(
        string method, string path, string? authorization, string? body = null, params (string Name, string Value)[] headers)
    {
        using var request = new HttpRequestMessage(new HttpMethod(method), path);
        if (authorization != null)
            request.Headers.TryAddWithoutValidation("Authorization", authorization);
        foreach ((string name, string value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
        if (body != null)
            request.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(body));
        using HttpResponseMessage response = await Http.SendAsync(request);
        using JsonDocument answer = JsonDocument.Parse(await response.Content.ReadAsStringAsync());
        ThrowErrors();
        return ((int)response.StatusCode, answer.RootElement.Clone());
    }

    /// <summary>Gives access to the server's features, for state that no call returns.</summary>
    internal T Get<T>() => host.Features.Get<T>();

    /// <summary>Without a tutorial in the content, the server treats no player as new.</summary>
    public bool HasTutorial => Get<Content>().Get<NewPlayerFile>("new-player").Tutorial;

    /// <summary>Reads or changes a player's record directly, as one transaction.</summary>
    internal Task<T> Look<T>(TestPlayer player, Func<PlayerSession, T> look) =>
        host.Database.Run(store => look(new PlayerSession(store, player.Id)));

    internal Task Change(TestPlayer player, Action<PlayerSession> change) =>
        host.Database.Run(store => change(new PlayerSession(store, player.Id)));

    public async ValueTask DisposeAsync()
    {
        await StopHost();
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        ThrowErrors();
    }

    private void ThrowErrors()
    {
        string[] errors = [.. Log.TakeNew()];
        if (!ExpectsErrors && errors.Length > 0)
            throw new InvalidOperationException("The server has logged: " + string.Join('\n', errors));
    }

    private async Task StartHost()
    {
        var options = new ServerOptions
        {
            DataFolder = folder,
            Clock = Clock,
            Luck = Seed + starts++,
            Log = Log,
            IsForDevelopers = isForDevelopers,
            IsShared = isShared,
            TakesTrialMoney = takesTrialMoney,
            AddressHeader = addressHeader,
            SocialTokens = token => token.StartsWith("genuine", StringComparison.Ordinal),
            Assemblies = [typeof(ServerHost).Assembly, typeof(SampleFeature).Assembly]
        };
        host = await ServerHost.Start(content == null ? options : options with { ContentFolder = content });
        Http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = host.Address };
    }

    private void CopyContent(Func<string, string, string>? change)
    {
        bool isChanged = change == null;
        string original = Path.Combine(AppContext.BaseDirectory, "Content");
        content = Path.Combine(folder, "content");
        foreach (string file in Directory.GetFiles(original, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(original, file), copy = Path.Combine(content, name);
            string text = File.ReadAllText(file), changed = change?.Invoke(name, text) ?? text;
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.WriteAllText(copy, changed);
            isChanged |= changed != text;
        }

        if (!isChanged)
            throw new ArgumentException("The content no longer has what the test changes.");
    }

    private async Task StopHost()
    {
        Http.Dispose();
        await host.DisposeAsync();
    }
}
