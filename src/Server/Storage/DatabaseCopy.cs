using Jorn.FileSystem;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>The last intact copy of the database, in a file beside it.</summary>
internal sealed class DatabaseCopy(string database)
{
    private const string LOG = "-wal", INDEX = "-shm", DAMAGED = ".damaged";

    public string Path { get; } = System.IO.Path.ChangeExtension(database, ".copy.db");

    public bool Exists => File.Exists(Path);

    /// <summary>Returns the time of the copy; null if there is none, or if it can't be read.</summary>
    public DateTimeOffset? FindTime() => IsWhole(Path) ? File.GetLastWriteTimeUtc(Path) : null;

    /// <summary>
    /// Copies the present state of the database, while other work goes on. Throws when the result isn't intact. For players with damaged
    /// rows, the previous copy is kept.
    /// </summary>
    public async Task Make()
    {
        string beside = Path + ".new";
        try
        {
            Write(beside);
            using (SqliteConnection connection = Database.Connect(beside))
            {
                connection.Open();
                var store = new Store(connection);
                if (Checkup.FindDamage(store) is { } damage)
                    throw new InvalidDataException(damage);

                Journal.ForgetIn(store);
                KeepFor(Checkup.FindDamagedPlayers(store));
            }

            await HeldFile.WhenReleased(() => File.Move(beside, Path, overwrite: true));
        }
        catch
        {
            // The unfinished copy is deleted. On a full disk, players' changes need its room.
            File.Delete(beside);
            throw;
        }
    }

    public async Task Restore()
    {
        if (Exists && !IsWhole(Path))
            File.Move(Path, Path + DAMAGED, overwrite: true);

        foreach (string part in (string[])["", LOG])
        {
            if (File.Exists(database + part))
                File.Move(database + part, database + DAMAGED + part, overwrite: true);
        }

        File.Delete(database + INDEX);
        if (Exists)
            await PrivateFile.Write(database, File.ReadAllBytes(Path));
    }

    /// <summary>Returns the player's data from the last copy in which they are intact; null if there is none.</summary>
    public PlayerCopy? Find(string player)
    {
        string file = File.Exists(KeptFor(player)) ? KeptFor(player) : Path;
        if (!IsWhole(file))
            return null;

        DateTime time = File.GetLastWriteTimeUtc(file);
        PlayerCopy? found = null;
        using (SqliteConnection connection = Database.Connect(file))
        {
            connection.Open();
            var store = new Store(connection);

            // The copy may come from an older version of the server.
            Schema.Prepare(store);
            if (!Checkup.FindDamagedPlayers(store).Contains(player) && new Players(store).Find(player) != null)
                found = new PlayerCopy(store, player, time);
        }

        File.SetLastWriteTimeUtc(file, time);
        return found;
    }

    /// <summary>Copies the damaged database to a file beside it, so that intact parts can be recovered by hand.</summary>
    public void KeepDamaged() => Write(database + DAMAGED);

    private void Write(string file)
    {
        File.Delete(file);
        PrivateFile.Create(file);
        using SqliteConnection source = Database.Connect(database), target = Database.Connect(file);
        source.Open();
        target.Open();
        source.BackupDatabase(target);
    }

    private void KeepFor(List<string> players)
    {
        string[] kept = [.. players.Select(KeptFor)];
        foreach (string file in kept.Where(file => Exists && !File.Exists(file)))
            File.Copy(Path, file);

        // The players of these files have been restored since.
        foreach (string file in Directory.GetFiles(System.IO.Path.GetDirectoryName(Path)!, System.IO.Path.GetFileName(KeptFor("*"))).Except(kept))
            File.Delete(file);
    }

    private string KeptFor(string player) => System.IO.Path.ChangeExtension(Path, $"of-{player}.db");

    private static bool IsWhole(string file)
    {
        if (new FileInfo(file) is not { Exists: true, Length: > 0 })
            return false;

        try
        {
            using SqliteConnection connection = Database.Connect(file);
            connection.Open();
            return Checkup.FindDamage(new Store(connection)) == null;
        }
        catch (SqliteException)
        {
            // The copy couldn't be checked, for example because the disk is full. It is kept all the same.
            return true;
        }
    }
}
