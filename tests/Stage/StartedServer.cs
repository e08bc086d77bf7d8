using System.Collections.Concurrent;
using System.IO.Compression;
using Kestrane.Server;
using Microsoft.Data.Sqlite;

namespace Kestrane.Stage;

/// <summary>The real game server in this process, with a data folder of its own. It can go away and come back as it was.</summary>
public sealed class StartedServer : IDisposable
{
    private const string DATABASE = "furrowmint.db";
    private const string NOT_NEW = """{ "tutorial": false }""";

    /// <summary>Enough for a visit. Simulated weeks would fill the memory.</summary>
    private const int MOST_UPLOADS = 100;

    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private readonly TimeProvider clock;
    private readonly string content = Path.Combine(AppContext.BaseDirectory, "Content");
    private readonly int luck;
    private readonly ConcurrentQueue<string> uploads = [], batches = [];
    private ServerHost? host;
    private int starts;

    /// <param name="changeContent">Gets a copy of each of the server's files to change: their names and texts.</param>
    /// <param name="setContent">
    /// By name, what is joined over the server's files. Unless "new-player" is among it, nobody is new: the tutorial is behind them.
    /// </param>
    /// <param name="saved">What <see cref="Save"/> has written: the server and the game go on from there.</param>
    /// <param name="luck">The server's seed; usually that of all games in this run.</param>
    public StartedServer(
        TimeProvider clock, Func<string, string, string>? changeContent = null, Dictionary<string, string>? setContent = null,
        string? saved = null, int? luck = null)
    {
        this.clock = clock;
        this.luck = luck ?? HeadlessGame.Seed;
        if (saved != null)
            ZipFile.ExtractToDirectory(saved, folder);

        string original = content;
        content = Path.Combine(folder, "content");
        foreach (string file in Directory.GetFiles(original, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(content, Path.GetRelativePath(original, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            if (changeContent?.Invoke(Path.GetFileName(file), File.ReadAllText(file)) is { } changed)
                File.WriteAllText(copy, changed);
            else
                File.Copy(file, copy);
        }

        var joined = new Dictionary<string, string>(setContent ?? []);
        joined.TryAdd("new-player", NOT_NEW);
        foreach ((string name, string text) in joined)
            TestContent.Join(content, name, text);

        Start();
    }

    public Uri Address { get; private set; } = new("http://127.0.0.1:0");
    public string Key { get; private set; } = "";

    /// <summary>From its next start on, some things cost money on trial.</summary>
    public bool TakesTrialMoney { get; set; }

    /// <summary>What games have reported lately, with all that is added on the way.</summary>
    public IEnumerable<Report> Reports => uploads.SelectMany(Report.ReadUpload);

    /// <summary>What has come lately over the event stream, in which the loyalty program reports.</summary>
    public IEnumerable<Report> StreamedEvents => batches.SelectMany(Report.ReadBatch);

    /// <summary>For the data of whoever plays here: it outlasts the game, and goes with the server.</summary>
    public string PlayerFolder => Path.Combine(folder, "player");

    /// <summary>At the same address as before.</summary>
    public void Start()
    {
        var options = new ServerOptions
        {
            DataFolder = folder,
            Port = Address.Port,
            Clock = clock,
            Luck = luck + starts++,
            ContentFolder = content,
            SocialTokens = _ => true,
            IsForDevelopers = true,
            TakesTrialMoney = TakesTrialMoney,
            Assemblies = [typeof(ServerHost).Assembly, typeof(SampleMatch).Assembly]
        };
        host = Complete(() => ServerHost.Start(options));
        Address = host.Address;
        Key = host.Key;
        Get<AnalyticsEndpoints>().OnReceived += body => Keep(uploads, body);
        Get<LoyaltyGateway>().OnReceived += body => Keep(batches, body);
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

    /// <summary>As if its program had been killed just now, and started again: it goes on with what was safe on the disk.</summary>
    public void Kill()
    {
        string[] files = [.. Directory.GetFiles(folder)];
        string left = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;

        // From here on nothing is done any more, so nobody gets an answer to what the copies lack.
        Complete(() => host!.Database.Run(store => store.Execute("PRAGMA query_only = ON")));
        foreach (string file in files)
            File.Copy(file, Path.Combine(left, Path.GetFileName(file)));
        Stop();
        foreach (string file in Directory.GetFiles(folder))
            File.Delete(file);
        foreach (string file in Directory.GetFiles(left))
            File.Move(file, Path.Combine(folder, Path.GetFileName(file)));
        Directory.Delete(left);
        Start();
    }

    /// <summary>Ends the server, and writes down what it and the closed game have stored. Keys, logs and old answers stay out.</summary>
    public void Save(string file)
    {
        Complete(() => host!.Database.Run(store => store.Execute("DELETE FROM replies")));
        Stop();
        using (SqliteConnection database = Database.Connect(Path.Combine(folder, DATABASE)))
        {
            database.Open();
            using SqliteCommand shrink = database.CreateCommand();
            shrink.CommandText = "VACUUM";
            shrink.ExecuteNonQuery();
        }

        using ZipArchive zip = ZipFile.Open(file, ZipArchiveMode.Create);
        foreach (string path in new[] { Path.Combine(folder, DATABASE), Path.Combine(PlayerFolder, "preferences.json") })
            zip.CreateEntryFromFile(path, Path.GetRelativePath(folder, path), CompressionLevel.SmallestSize);
    }

    /// <summary>Puts another text in place of a file's. Only files that aren't read before the login are read more than once.</summary>
    public void Rewrite(string file, string text) => File.WriteAllText(Path.Combine(content, file), text);

    /// <summary>The only player there is.</summary>
    public string FindPlayer() => Complete(() => host!.Database.Run(store => store.Value<string>("SELECT id FROM players")!));

    /// <summary>Adds a picture for games that came without it. The server looks for them once, when the first game asks.</summary>
    public void AddPicture(string name, byte[] file)
    {
        string path = Path.Combine(content, "files", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, file);
    }

    /// <summary>One of the server's parts.</summary>
    public T Get<T>() where T : class => host!.Features.Get<T>();

    /// <summary>Does something to a player's record that no call of the game can do.</summary>
    public void Change(string player, Action<PlayerSession> change) => Complete(() => host!.Database.Run(store =>
    {
        change(new PlayerSession(store, player));
        return true;
    }));

    /// <summary>As when the player has won it.</summary>
    public void GivePrize(string player, string itemId, string multipliersId) =>
        Change(player, session => Get<Prizes>().Give(session, itemId, multipliersId));

    /// <summary>The database can't grow, or can again. What fits into its free places is still written.</summary>
    public void SetDiskFull(bool isFull) => Complete(() => host!.Database.Run(store =>
        store.Value<long>($"PRAGMA max_page_count = {(isFull ? store.Value<long>("PRAGMA page_count") : int.MaxValue)}")));

    public void Dispose()
    {
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Reads or changes what the server knows of a player.</summary>
    internal T Look<T>(string player, Func<PlayerSession, T> look) =>
        Complete(() => host!.Database.Run(store => look(new PlayerSession(store, player))));

    private static void Keep(ConcurrentQueue<string> texts, string text)
    {
        texts.Enqueue(text);
        if (texts.Count > MOST_UPLOADS)
            texts.TryDequeue(out _);
    }

    /// <summary>On the pool, because the game's thread has no frames to go on with while a test is in here.</summary>
    private static T Complete<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
