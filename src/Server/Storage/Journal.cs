using Jorn.FileSystem;
using Microsoft.Data.Sqlite;

namespace Kestrane.Server;

/// <summary>
/// Watches SQLite's log, a separate file with the changes that aren't in the database file yet. Without the log, the database looks intact
/// but lacks its latest changes. So the database file has a mark while there are changes in the log, and only a merge removes it.
/// </summary>
internal sealed class Journal
{
    /// <summary>The number of changes after which the log is merged. SQLite's own limit is about the same.</summary>
    private const int MAX_ROWS = 1000;

    private const int LOG_HEAD = 32;

    /// <summary>The mark is stored in the field of the file's header that SQLite leaves to programs.</summary>
    private const string SAY_MORE = "PRAGMA application_id = 1", TAKE_BACK = "PRAGMA application_id = 0";

    private readonly Store store;
    private readonly string log;
    private readonly long entriesWritten;
    private readonly byte[] logHead;
    private long rowsMerged;
    private bool isDue = true, saysMore;

    /// <param name="store">The database. It must not be open yet, because opening it already changes the log.</param>
    public Journal(Store store, string database)
    {
        (this.store, log, LastMerge) = (store, database + "-wal", File.GetLastWriteTimeUtc(database));
        logHead = ReadStart(log, LOG_HEAD);
        entriesWritten = CountEntries(database + "-shm", logHead);
    }

    /// <summary>The time of the last merge before the database was opened. All later changes were only in the log.</summary>
    public DateTimeOffset LastMerge { get; }

    /// <summary>Removes the mark from a copy, which has no log and needs none.</summary>
    public static void ForgetIn(Store copy) => copy.Execute(TAKE_BACK);

    /// <summary>
    /// Whether changes in the log were lost and this hasn't been reported yet. A loss is reported once, and the next start uses the rest.
    /// </summary>
    public bool HasNewLoss()
    {
        // For a new database, SQLite returns -1.
        long entries = Math.Max(0, store.Rows("PRAGMA wal_checkpoint(PASSIVE)", row => row.GetInt64(1)).Single());

        // The game may start while the last one's server still closes the database, which merges the log and deletes it.
        bool isSameLog = ReadStart(log, LOG_HEAD).SequenceEqual(logHead);
        bool isLost = (isSameLog && entries < entriesWritten) || (entries == 0 && store.Value<long>("PRAGMA application_id") == 1);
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

    /// <summary>Merges the log into the database, if it is long enough or the merge is due.</summary>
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

    /// <summary>Merges the log if the last merge has failed. Called before the database is closed, which deletes the log.</summary>
    public void Finish()
    {
        if (saysMore)
            MergeIfDue();
    }

    /// <summary>
    /// Returns how many entries of the log were safe on the disk. The log's index has this number, and also survives a crash. 0 if the index
    /// belongs to another log.
    /// </summary>
    private static long CountEntries(string index, byte[] logHead)
    {
        // The index begins with two copies of its header. The positions of the number and of the log's mark are part of SQLite's format.
        const int HEAD = 48, NUMBER = 16;
        byte[] heads = ReadStart(index, 2 * HEAD);
        return heads.AsSpan(0, HEAD).SequenceEqual(heads.AsSpan(HEAD)) && heads.AsSpan(32, 8).SequenceEqual(logHead.AsSpan(16, 8))
            ? BitConverter.ToUInt32(heads, NUMBER) : 0;
    }

    /// <summary>Returns the first bytes of the file, filled up with zeros.</summary>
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
