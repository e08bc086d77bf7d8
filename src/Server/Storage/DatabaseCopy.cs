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
            // On a full disk, it is in the way of what players do.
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

    /// <summary>The player as she was when her rows were last whole; null when no copy has that.</summary>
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

    /// <summary>Leaves the database as it is now beside it, for whoever can still read something in what is damaged.</summary>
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

        // Those have gone on since.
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
            // On a full disk, for example, nobody can look into it. That is no reason to give it up.
            return true;
        }
    }
}
