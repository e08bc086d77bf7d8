using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>
/// SQLite's log, a file of its own with all that isn't in the database's yet. When it gets lost, the database looks whole and is
/// minutes old. So the database says that there is more, and only the log takes that back.
/// </summary>
internal sealed class Journal
{
    /// <summary>About as many as SQLite itself would leave in the log.</summary>
    private const int MAX_ROWS = 1000;

    /// <summary>The place in the file's head that SQLite leaves to programs.</summary>
    private const string SAY_MORE = "PRAGMA application_id = 1", TAKE_BACK = "PRAGMA application_id = 0";

    private readonly Store store;
    private readonly string log;
    private readonly long entriesWritten;
    private long rowsMerged;
    private bool isDue = true, saysMore;

    /// <param name="store">Must not be open yet: opening already changes the log.</param>
    public Journal(Store store, string database)
    {
        (this.store, log, LastMerge) = (store, database + "-wal", File.GetLastWriteTimeUtc(database));
        entriesWritten = CountEntries(database + "-shm", log);
    }

    /// <summary>The last merge before the database was opened. Later changes were only in the log.</summary>
    public DateTimeOffset LastMerge { get; }

    /// <summary>Marks a copy as complete, because a copy has no log.</summary>
    public static void ForgetIn(Store copy) => copy.Execute(TAKE_BACK);

    /// <summary>
    /// Whether entries of the log were lost and this hasn't been reported yet. A loss is reported once; the next start goes on from what is
    /// left.
    /// </summary>
    public bool HasNewLoss()
    {
        // A new database answers -1.
        long entries = Math.Max(0, store.Rows("PRAGMA wal_checkpoint(PASSIVE)", row => row.GetInt64(1)).Single());
        bool isLost = entries < entriesWritten || (entries == 0 && store.Value<long>("PRAGMA application_id") == 1);
        string said = log + ".lost";
        if (isLost && !File.Exists(said))
        {
            PrivateFile.Create(said);
            return true;
        }

        File.Delete(said);
        return false;
    }

    public void MergeSoon() => Volatile.Write(ref isDue, true);

    /// <summary>Merges the log into the database, when it is long enough or the merge is due.</summary>
    public void MergeIfDue()
    {
        if (!Volatile.Read(ref isDue) && store.RowsWritten - rowsMerged < MAX_ROWS)
            return;

        try
        {
            saysMore = true;
            store.Execute(SAY_MORE);
            store.Value<long>("PRAGMA wal_checkpoint(PASSIVE)");
            store.Execute(TAKE_BACK);
            saysMore = false;
            rowsMerged = store.RowsWritten;
            Volatile.Write(ref isDue, false);
        }
        catch (SqliteException)
        {
            // The merge failed, for example on a full disk. The changes stay in the log until there is room.
            MergeSoon();
        }
    }

    /// <summary>Called before the database is closed, which deletes the log.</summary>
    public void Finish()
    {
        if (saysMore)
            MergeIfDue();
    }

    /// <summary>
    /// The index of the log outlives a crash too, and tells how many entries were safe on the disk. 0 where it's another log's.
    /// </summary>
    private static long CountEntries(string index, string log)
    {
        // The index begins with its head, stored twice. The positions of the number and the log's mark are part of SQLite's format.
        const int HEAD = 48, LOG_HEAD = 32, NUMBER = 16;
        byte[] heads = ReadStart(index, 2 * HEAD), logHead = ReadStart(log, LOG_HEAD);
        return heads.AsSpan(0, HEAD).SequenceEqual(heads.AsSpan(HEAD)) && heads.AsSpan(32, 8).SequenceEqual(logHead.AsSpan(16, 8))
            ? BitConverter.ToUInt32(heads, NUMBER) : 0;
    }

    /// <summary>The first bytes of the file, filled up with zeros.</summary>
    private static byte[] ReadStart(string file, int length)
    {
        byte[] start = new byte[length];
        if (File.Exists(file))
        {
            using FileStream stream = new(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            stream.ReadAtLeast(start, length, throwOnEndOfStream: false);
        }
        return start;
    }
}
