using System.Text;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server.Tests;

public class DatabaseShould
{
    /// <summary>
    /// On a full disk, SQLite rolls back the whole transaction, and with it the work of other callers that was to be committed together.
    /// </summary>
    [Fact]
    public async Task ConfirmOnlyWhatWasWrittenWhenTheDiskIsFull()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-full-").FullName;
        await using (var database = new Database(Path.Combine(folder, "full.db")))
        {
            await database.Run(store => store.Execute("CREATE TABLE rows (value TEXT)"));
            await database.Run(store => store.Value<long>("PRAGMA max_page_count = 60"));

            int heard = 0, kept = 0;
            await Task.WhenAll(Enumerable.Range(0, 400).Select(async number =>
            {
                try
                {
                    await database.Run(store =>
                    {
                        store.AfterCommit(() => heard++);
                        store.Execute("INSERT INTO rows VALUES (?1)", new string('x', number % 7 == 0 ? 3000 : 10));
                    });
                    Interlocked.Increment(ref kept);
                }
                catch (Refusal refusal) when (refusal.HttpStatus == 507)
                {
                    // A refused change must not be in the database; the end of the test checks that.
                }
            }));

            Assert.InRange(kept, 1, 399);
            Assert.Equal(kept, heard);
            Assert.Equal(kept, await database.Run(store => store.Value<long>("SELECT count(*) FROM rows")));
            await database.Run(store => store.Value<long>("PRAGMA max_page_count = 10000"));
            await database.Run(store => store.Execute("INSERT INTO rows VALUES ('later')"));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A player who sends many calls at once must not hold up the others.</summary>
    [Fact]
    public async Task ServePlayersInTurn()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-turns-").FullName;
        await using (var database = new Database(Path.Combine(folder, "turns.db")))
        {
            var served = new List<string>();
            using var isAsked = new ManualResetEventSlim();
            var hasBegun = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            Task first = Task.Run(() => database.Run(_ =>
            {
                hasBegun.SetResult();
                return isAsked.Wait(RealTime.Patience);
            }, "busy"));
            await hasBegun.Task;
            Task[] all = [first, .. Enumerable.Range(0, 500).Select(_ => Ask("busy")), Ask("calm"), Ask("calm")];
            isAsked.Set();
            await Task.WhenAll(all);

            Assert.Equal(502, served.Count);
            Assert.InRange(served.LastIndexOf("calm"), 0, 10);

            Task Ask(string player) => database.Run(_ =>
            {
                served.Add(player);
                return true;
            }, player);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task NotTouchAFileThatItCantRead()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-foreign-").FullName;
        string newer = Path.Combine(folder, "newer.db"), damaged = Path.Combine(folder, "damaged.db");
        await using (var database = new Database(newer))
            await database.Run(store => store.Execute("PRAGMA user_version = 1000"));
        await File.WriteAllTextAsync(damaged, new string('x', 10_000));

        foreach (string file in (string[])[newer, damaged])
        {
            byte[] before = await File.ReadAllBytesAsync(file);
            Assert.Contains(file, Assert.ThrowsAny<IOException>(() => new Database(file)).Message);
            Assert.Equal(before, await File.ReadAllBytesAsync(file));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The server notices damage to its file at the next start, and loses only what was written after the last copy.</summary>
    [Theory]
    [InlineData("cut")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("overwritten")]
    [InlineData("another program's")]
    [InlineData("without tables")]
    [InlineData("one letter of a column")]
    [InlineData("one letter of a reference")]
    [InlineData("one bit of its format")]
    [InlineData("one bit of its version")]
    public async Task RestoreItsLastGoodCopy(string damage)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-damaged-").FullName, file = Path.Combine(folder, "furrowmint.db");
        var options = new ServerOptions { DataFolder = folder };
        await using (ServerHost server = await ServerHost.Start(options))
            await Fill(server.Database, 'a');

        Assert.False(File.Exists(file + "-wal"));
        await using (var database = new Database(file))
            await Fill(database, 'b');

        byte[]? damaged = Damage(await File.ReadAllBytesAsync(file), damage);
        File.Delete(file);
        if (damaged != null)
            await File.WriteAllBytesAsync(file, damaged);

        var found = await Assert.ThrowsAsync<DamagedDatabaseException>(() => ServerHost.Start(options));
        Assert.Equal(damaged, File.Exists(file) ? await File.ReadAllBytesAsync(file) : null);
        Assert.Equal(TimeProvider.System.GetUtcNow(), found.LastCopy!.Value, TimeSpan.FromMinutes(1));

        await found.GoOnFromLastCopy();
        await using (ServerHost server = await ServerHost.Start(options))
            Assert.Equal(new string('a', 100), await server.Database.Run(store => store.Value<string>("SELECT max(value) FROM rows")));
        if (damaged != null)
            Assert.Equal(damaged, await File.ReadAllBytesAsync(file + ".damaged"));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The server compares the definitions of tables with its own. Those of players' databases have to pass for good.</summary>
    [Fact]
    public async Task KnowTheTablesThatPlayersHave()
    {
        string file = Path.GetTempFileName();
        await File.WriteAllBytesAsync(file, Write(await File.ReadAllTextAsync(Path.Combine(AppContext.BaseDirectory, "Players", "tables.sql"))));
        await using (var database = new Database(file))
            Assert.Equal(0, await database.Run(store => store.Value<long>("SELECT count(*) FROM players")));
        File.Delete(file);
    }

    /// <summary>An unreadable copy must neither be used nor keep the server from starting with an empty database.</summary>
    [Theory]
    [InlineData("empty")]
    [InlineData("overwritten")]
    public async Task BeginAnewWhereTheCopyIsDamagedToo(string damage)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-damaged-").FullName;
        string file = Path.Combine(folder, "furrowmint.db"), copy = Path.Combine(folder, "furrowmint.copy.db");
        var options = new ServerOptions { DataFolder = folder };
        await using (ServerHost server = await ServerHost.Start(options))
            await Fill(server.Database, 'a');

        byte[] damaged = Damage(await File.ReadAllBytesAsync(file), damage)!;
        await File.WriteAllBytesAsync(file, damaged);
        await File.WriteAllBytesAsync(copy, damaged);

        var found = await Assert.ThrowsAsync<DamagedDatabaseException>(() => ServerHost.Start(options));
        Assert.Null(found.LastCopy);

        await found.GoOnFromLastCopy();
        await using (await ServerHost.Start(options))
        {
            Assert.Equal(damaged, await File.ReadAllBytesAsync(file + ".damaged"));
            Assert.Equal(damaged, await File.ReadAllBytesAsync(copy + ".damaged"));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The disk may damage the file while the server runs. The server must not overwrite the good copy then, and must still be able to
    /// stop.
    /// </summary>
    [Fact]
    public async Task KeepItsGoodCopyWhenTheFileIsDamagedMeanwhile()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-spoilt-").FullName, file = Path.Combine(folder, "furrowmint.db");
        var options = new ServerOptions { DataFolder = folder };
        await using (ServerHost server = await ServerHost.Start(options))
            await Fill(server.Database, 'a');
        byte[] good = await File.ReadAllBytesAsync(Path.Combine(folder, "furrowmint.copy.db"));

        await using (ServerHost server = await ServerHost.Start(options))
        {
            await server.Database.Run(store => store.Execute("INSERT INTO rows VALUES ('later')"));
            await using FileStream spoilt = new(file, FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
            spoilt.Position = spoilt.Length / 2 / 4096 * 4096;
            await spoilt.WriteAsync(new byte[4096]);
        }

        Assert.Equal(good, await File.ReadAllBytesAsync(Path.Combine(folder, "furrowmint.copy.db")));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Another program may replace the server's file while the server runs. The good copy must not be overwritten with it.
    /// </summary>
    [Theory]
    [InlineData("another program's")]
    [InlineData("without tables")]
    public async Task KeepItsGoodCopyWhenItIsReplacedMeanwhile(string by)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-replaced-").FullName, file = Path.Combine(folder, "furrowmint.db");
        var options = new ServerOptions { DataFolder = folder };
        await using (ServerHost server = await ServerHost.Start(options))
            await Fill(server.Database, 'a');
        byte[] good = await File.ReadAllBytesAsync(Path.Combine(folder, "furrowmint.copy.db"));

        await using (ServerHost server = await ServerHost.Start(options))
        {
            await server.Database.Run(store => store.Execute("INSERT INTO rows VALUES ('later')"));
            foreach (string part in (string[])["", "-wal", "-shm"])
                File.Delete(file + part);
            await File.WriteAllBytesAsync(file, Damage(good, by)!);
        }

        Assert.Equal(good, await File.ReadAllBytesAsync(Path.Combine(folder, "furrowmint.copy.db")));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>After a crash, the file without its journal looks whole, but lacks minutes of play.</summary>
    [Theory]
    [InlineData("sound", false)]
    [InlineData("closed by another program", false)]
    [InlineData("gone", true)]
    [InlineData("empty", true)]
    [InlineData("zeros", true)]
    [InlineData("cut", true)]
    [InlineData("one bit", true)]
    public async Task ReportOnceThatItsJournalIsLost(string journal, bool isLost)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-journal-").FullName, file = Path.Combine(folder, "furrowmint.db");
        string killed = Path.Combine(folder, "killed.db"), log = killed + "-wal";
        await using (var database = new Database(file))
        {
            await Fill(database, 'a');
            await database.Run(store => store.Execute("INSERT INTO rows VALUES ('later')"));
            await database.Run(store => store.Execute("INSERT INTO rows VALUES ('latest')"));
            File.Copy(file, killed);
            File.Copy(file + "-wal", log);
            File.Copy(file + "-shm", killed + "-shm");
        }

        byte[] content = await File.ReadAllBytesAsync(log);
        if (journal == "closed by another program")
        {
            using var connection = new SqliteConnection($"Data Source={killed};Pooling=False");
            connection.Open();
            using SqliteCommand look = connection.CreateCommand();
            look.CommandText = "SELECT count(*) FROM rows";
            Assert.Equal(1002L, look.ExecuteScalar());
        }
        else if (journal != "sound")
        {
            const int END_OF_FIRST = 32 + 24 + 4096;
            File.Delete(log);
            if (journal == "one bit")
                content[END_OF_FIRST + 100] ^= 1;
            if (journal != "gone")
            {
                await File.WriteAllBytesAsync(log, journal switch
                {
                    "empty" => [],
                    "zeros" => new byte[content.Length],
                    "cut" => content[..END_OF_FIRST],
                    _ => content
                });
            }
        }

        if (isLost)
        {
            var found = Assert.Throws<DamagedDatabaseException>(() => new Database(killed));
            Assert.Equal(TimeProvider.System.GetUtcNow(), found.LastCopy!.Value, TimeSpan.FromMinutes(1));
            await found.GoOnFromLastCopy();
        }
        for (int start = 0; start < 2; start++)
        {
            await using var database = new Database(killed);
            Assert.Equal(isLost ? 1000 : 1002, await database.Run(store => store.Value<long>("SELECT count(*) FROM rows")));
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The game may start again while the last one's server still closes the database.</summary>
    [Fact]
    public async Task MissNoJournalThatTheLastServerMergesMeanwhile()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-soon-").FullName, file = Path.Combine(folder, "furrowmint.db");
        var last = new Database(file);
        await Fill(last, 'a');
        await last.Run(store => store.Execute("INSERT INTO rows VALUES ('later')"));

        await using (SqliteConnection connection = Database.Connect(file))
        {
            var journal = new Journal(new Store(connection), file);
            await last.DisposeAsync();
            connection.Open();
            Assert.False(journal.HasNewLoss());
        }
        Directory.Delete(folder, recursive: true);
    }

    private static Task Fill(Database database, char letter) => database.Run(store =>
    {
        store.Execute("CREATE TABLE IF NOT EXISTS rows (value TEXT)");
        for (int row = 0; row < 1000; row++)
            store.Execute("INSERT INTO rows VALUES (?1)", new string(letter, 100));
    });

    private static byte[]? Damage(byte[] content, string how) => how switch
    {
        "cut" => content[..(content.Length / 2)],
        "empty" => [],
        "another program's" => Write("PRAGMA user_version = 3; CREATE TABLE songs (title TEXT)"),
        "without tables" => Write("VACUUM"),
        "overwritten" => [.. content[..(content.Length / 2)], .. new byte[4096], .. content[(content.Length / 2 + 4096)..]],
        "one letter of a column" => Encoding.Latin1.GetBytes(
            Encoding.Latin1.GetString(content).Replace("display_name", "eisplay_name", StringComparison.Ordinal)),
        "one letter of a reference" => Encoding.Latin1.GetBytes(
            Encoding.Latin1.GetString(content).Replace("REFERENCES accounts", "REFERENCES eccounts", StringComparison.Ordinal)),
        "one bit of its format" => Turn(content, place: 18),
        "one bit of its version" => Turn(content, place: 61),
        _ => null,
    };

    private static byte[] Turn(byte[] content, int place)
    {
        byte[] turned = [.. content];
        turned[place] ^= 0x10;
        return turned;
    }

    private static byte[] Write(string sql)
    {
        string file = Path.GetTempFileName();
        using (var connection = new SqliteConnection($"Data Source={file};Pooling=False"))
        {
            connection.Open();
            using SqliteCommand command = connection.CreateCommand();
            command.CommandText = sql;
            command.ExecuteNonQuery();
        }

        byte[] content = File.ReadAllBytes(file);
        File.Delete(file);
        return content;
    }
}
