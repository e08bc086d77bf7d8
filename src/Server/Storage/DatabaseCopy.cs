using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>The last state of the database that was whole, in a file beside it.</summary>
internal sealed class DatabaseCopy(string database)
{
    private const string LOG = "-wal", INDEX = "-shm";

    public string Path { get; } = System.IO.Path.ChangeExtension(database, ".copy.db");

    /// <summary>Null when there is none.</summary>
    public DateTimeOffset? Time => File.Exists(Path) ? File.GetLastWriteTimeUtc(Path) : null;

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
        foreach (string part in (string[])["", LOG])
        {
            if (File.Exists(database + part))
                File.Move(database + part, database + ".damaged" + part, overwrite: true);
        }

        File.Delete(database + INDEX);
        if (File.Exists(Path))
            PrivateFile.Write(database, File.ReadAllBytes(Path));
    }
}
