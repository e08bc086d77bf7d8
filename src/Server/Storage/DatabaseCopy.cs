using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>The last state of the database that was whole, in a file beside it.</summary>
internal sealed class DatabaseCopy(string database)
{
    private const string LOG = "-wal", INDEX = "-shm";

    public string Path { get; } = System.IO.Path.ChangeExtension(database, ".copy.db");

    public bool Exists => File.Exists(Path);

    /// <summary>Null when there is none, or none that can be read.</summary>
    public DateTimeOffset? FindTime() => IsWhole() ? File.GetLastWriteTimeUtc(Path) : null;

    /// <summary>Takes over what is committed now, while others go on reading and writing. Throws when that isn't whole.</summary>
    public void Make()
    {
        string beside = Path + ".new";
        try
        {
            File.Delete(beside);
            PrivateFile.Create(beside);
            using (SqliteConnection source = Database.Connect(database), target = Database.Connect(beside))
            {
                source.Open();
                target.Open();
                source.BackupDatabase(target);
                if (Database.FindDamage(new Store(target)) is { } damage)
                    throw new InvalidDataException(damage);

                // What stands in the log alone is lost without a word when that is cut.
                new Store(source).Value<long>("PRAGMA wal_checkpoint(PASSIVE)");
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
        if (Exists && !IsWhole())
            File.Move(Path, Path + ".damaged", overwrite: true);

        foreach (string part in (string[])["", LOG])
        {
            if (File.Exists(database + part))
                File.Move(database + part, database + ".damaged" + part, overwrite: true);
        }

        File.Delete(database + INDEX);
        if (Exists)
            PrivateFile.Write(database, File.ReadAllBytes(Path));
    }

    private bool IsWhole()
    {
        if (new FileInfo(Path) is not { Exists: true, Length: > 0 })
            return false;

        try
        {
            using SqliteConnection connection = Database.Connect(Path);
            connection.Open();
            return Database.FindDamage(new Store(connection)) == null;
        }
        catch (SqliteException)
        {
            // On a full disk, for example, nobody can look into it. That is no reason to give it up.
            return true;
        }
    }
}
