using Microsoft.Data.Sqlite;

namespace Kestrane.Server.Tests;

public class DatabaseShould
{
    /// <summary>SQLite ends the whole transaction then, and with it the work of others that was to be committed together.</summary>
    [Fact]
    public async Task KeepItsWordWhenTheDiskIsFull()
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
                    // What was refused must not be there; see below.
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

    [Fact]
    public async Task LeaveAFileAloneThatItDoesNotUnderstand()
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-foreign-").FullName;
        string newer = Path.Combine(folder, "newer.db"), damaged = Path.Combine(folder, "damaged.db");
        await using (var database = new Database(newer))
            await database.Run(store => store.Execute("PRAGMA user_version = 1000"));
        await File.WriteAllTextAsync(damaged, new string('x', 10_000));

        foreach (string file in (string[])[newer, damaged])
        {
            byte[] before = await File.ReadAllBytesAsync(file);
            Assert.Contains(file, Assert.Throws<IOException>(() => new Database(file)).Message);
            Assert.Equal(before, await File.ReadAllBytesAsync(file));
        }
        Directory.Delete(folder, recursive: true);
    }
}
