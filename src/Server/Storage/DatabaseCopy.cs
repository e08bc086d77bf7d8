using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>The last state of the database that was whole, in a file beside it.</summary>
internal sealed class DatabaseCopy(string database)
{
    private const string LOG = "-wal", INDEX = "-shm", DAMAGED = ".damaged";

    public string Path { get; } = System.IO.Path.ChangeExtension(database, ".copy.db");

    public bool Exists => File.Exists(Path);

    /// <summary>Null when there is none, or none that can be read.</summary>
    public DateTimeOffset? FindTime() => IsWhole(Path) ? File.GetLastWriteTimeUtc(Path) : null;

    /// <summary>
    /// Takes over what is committed now, while others go on reading and writing. Throws when that isn't whole. For players whose rows
    /// are damaged by then, the copy before it is kept.
    /// </summary>
    public void Make()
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

            File.Move(beside, Path, overwrite: true);
        }
        catch
        {
            // On a full disk, the unfinished copy would take the room that players' changes need.
            File.Delete(beside);
            throw;
        }
    }

    public void Restore()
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
            PrivateFile.Write(database, File.ReadAllBytes(Path));
    }

    /// <summary>The player's data from the last copy in which it was whole; null when there is none.</summary>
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

            // An older version of the server may have made it.
            Schema.Prepare(store);
            if (!Checkup.FindDamagedPlayers(store).Contains(player) && new Players(store).Find(player) != null)
                found = new PlayerCopy(store, player, time);
        }

        File.SetLastWriteTimeUtc(file, time);
        return found;
    }

    /// <summary>Saves the damaged database beside the file, so that what is still readable can be recovered by hand.</summary>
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

        // These players have been restored since.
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
            // The copy can't be checked, for example on a full disk. That is no reason to discard it.
            return true;
        }
    }
}
