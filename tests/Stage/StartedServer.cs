using System.Collections.Concurrent;
using System.IO.Compression;
using Kestrane.Server;
using Microsoft.Data.Sqlite;

namespace Kestrane.Stage;

/// <summary>The real game server in this process, with its own data folder. It can be stopped and started again.</summary>
public sealed class StartedServer : IDisposable
{
    private const string DATABASE = "furrowmint.db";
    private const string NOT_NEW = """{ "tutorial": false }""";

    /// <summary>The number of stored uploads. It is enough for a visit; without a limit, simulated weeks would fill the memory.</summary>
    private const int MOST_UPLOADS = 100;

    private readonly string folder = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;
    private readonly TimeProvider clock;
    private readonly string content;
    private readonly int luck;
    private readonly ConcurrentQueue<string> uploads = [], batches = [];
    private readonly RecordedLog log = new();
    private ServerHost? host;
    private int starts;

    /// <param name="changeContent">Gets the name and text of each content file, and returns the text to use. It has to change at least one.</param>
    /// <param name="setContent">
    /// Files that are merged over the server's own, by name. Unless "new-player" is among them, new players have finished the tutorial.
    /// </param>
    /// <param name="saved">A file written by <see cref="Save"/>. Server and game continue from its data.</param>
    /// <param name="luck">The seed of the server's random numbers; if null, that of all games in this test run.</param>
    public StartedServer(
        TimeProvider clock, Func<string, string, string>? changeContent = null, Dictionary<string, string>? setContent = null,
        string? saved = null, int? luck = null)
    {
        this.clock = clock;
        this.luck = luck ?? HeadlessGame.Seed;
        content = Path.Combine(folder, "content");
        try
        {
            if (saved != null)
                ZipFile.ExtractToDirectory(saved, folder);
            CopyContent(changeContent, setContent);
            Start();
        }
        catch
        {
            // The test gets no server that it could dispose.
            Dispose();
            throw;
        }
    }

    public Uri Address { get; private set; } = new("http://127.0.0.1:0");
    public string Key { get; private set; } = "";

    /// <summary>Whether some items are sold for trial money. Applies from the next start on.</summary>
    public bool TakesTrialMoney { get; set; }

    /// <summary>Whether strangers play on the server, which then limits how many new players begin. Applies from the next start on.</summary>
    public bool IsShared { get; set; }

    /// <summary>Whether <see cref="Reports"/> and <see cref="StreamedEvents"/> are collected.</summary>
    public bool KeepsReports { get; set; } = true;

    /// <summary>The latest reports received from games, with the fields added on the way.</summary>
    public IEnumerable<Report> Reports => uploads.SelectMany(Report.ReadUpload);

    /// <summary>The latest events of the event stream, which the loyalty program uses.</summary>
    public IEnumerable<Report> StreamedEvents => batches.SelectMany(Report.ReadBatch);

    /// <summary>The data folder for the game. It stays when the game ends, and is deleted with the server.</summary>
    public string PlayerFolder => Path.Combine(folder, "player");

    /// <summary>The data folder for the game of a second player.</summary>
    public string FriendFolder => Path.Combine(folder, "friend");

    /// <summary>Starts the server at the same address as before.</summary>
    public void Start()
    {
        var options = new ServerOptions
        {
            DataFolder = folder,
            Port = Address.Port,
            Clock = clock,
            Luck = luck + starts++,
            ContentFolder = content,
            Log = log,
            SocialTokens = _ => true,
            IsForDevelopers = true,
            TakesTrialMoney = TakesTrialMoney,
            IsShared = IsShared,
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

    /// <summary>Restarts the server as after a crash, with only the data that was safely on the disk.</summary>
    public void Kill()
    {
        string[] files = [.. Directory.GetFiles(folder)];
        string left = Directory.CreateTempSubdirectory("furrowmint-server-").FullName;

        // The database refuses writes from now on, so that no call is confirmed whose data isn't in the copies.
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

    /// <summary>Stops the server, and saves its data and that of the closed game, without keys, logs and old answers.</summary>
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

    /// <summary>Replaces a content file's text. Only files that aren't needed before the login are read again.</summary>
    public void Rewrite(string file, string text) => File.WriteAllText(Path.Combine(content, file), text);

    /// <summary>The id of the only player.</summary>
    public string FindPlayer() => Complete(() => host!.Database.Run(store => store.Value<string>("SELECT id FROM players")!));

    /// <summary>Adds a picture that games download. The server lists the pictures once, when the first game asks.</summary>
    public void AddPicture(string name, byte[] file)
    {
        string path = Path.Combine(content, "files", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, file);
    }

    /// <summary>Returns what the server has logged since the last call. The games of a test ask for it in each frame.</summary>
    public IEnumerable<string> TakeErrors() => log.TakeNew();

    public T Get<T>() where T : class => host!.Features.Get<T>();

    /// <summary>Changes a player's record in ways for which the game has no call.</summary>
    public void Change(string player, Action<PlayerSession> change) => Complete(() => host!.Database.Run(store =>
    {
        change(new PlayerSession(store, player));
        return true;
    }));

    /// <summary>Gives the player a prize without the game's knowledge.</summary>
    public void GivePrize(string player, string itemId, string multipliersId) =>
        Change(player, session => Get<Prizes>().Give(session, itemId, multipliersId));

    /// <summary>Stops the database file from growing, or lets it grow again. Data that fits into free pages is still written.</summary>
    public void SetDiskFull(bool isFull) => Complete(() => host!.Database.Run(store =>
        store.Value<long>($"PRAGMA max_page_count = {(isFull ? store.Value<long>("PRAGMA page_count") : int.MaxValue)}")));

    public void Dispose()
    {
        Stop();
        Directory.Delete(folder, recursive: true);
    }

    internal T Look<T>(string player, Func<PlayerSession, T> look) =>
        Complete(() => host!.Database.Run(store => look(new PlayerSession(store, player))));

    /// <summary>Copies the server's own content, with what the test changes and sets.</summary>
    private void CopyContent(Func<string, string, string>? change, Dictionary<string, string>? set)
    {
        string original = TestContent.Original;
        bool isChanged = change == null;
        foreach (string file in Directory.GetFiles(original, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(content, Path.GetRelativePath(original, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
            if (change == null)
                continue;

            string text = File.ReadAllText(file), changed = change(Path.GetFileName(file), text);
            File.WriteAllText(copy, changed);
            isChanged |= changed != text;
        }

        if (!isChanged)
            throw new ArgumentException("The content no longer has what the test changes.");

        var joined = new Dictionary<string, string>(set ?? []);
        joined.TryAdd("new-player", NOT_NEW);
        foreach ((string name, string text) in joined)
            TestContent.Join(content, name, text);
    }

    private void Keep(ConcurrentQueue<string> texts, string text)
    {
        if (!KeepsReports)
            return;

        texts.Enqueue(text);
        if (texts.Count > MOST_UPLOADS)
            texts.TryDequeue(out _);
    }

    /// <summary>Runs on the thread pool, because awaits on the game's thread would need frames, which the caller blocks.</summary>
    private static T Complete<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();
}
