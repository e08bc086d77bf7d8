using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Threading.Channels;
using Jorn.FileSystem;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;
using static SQLitePCL.raw;

namespace Kestrane.Server;

/// <summary>
/// The server's SQLite database. All work runs one after another on one connection, with one queue for each player, which are served in turn.
/// Work that has queued up is committed together, and answered only after the commit is safe on the disk. If nothing is queued, the work runs
/// on the caller's own thread, because waking another one would take as long as the work.
/// </summary>
internal sealed class Database : IAsyncDisposable
{
    private const int MAX_BATCH = 64;

    /// <summary>A batch that has taken this long is committed, because later work waits for the whole batch.</summary>
    private static readonly TimeSpan longestBatch = TimeSpan.FromMilliseconds(20);

    /// <summary>
    /// The first copy is made some time after the start, so that it doesn't delay the player. If the file is damaged later, at most the
    /// changes since the last copy are lost.
    /// </summary>
    private static readonly TimeSpan firstCopy = TimeSpan.FromSeconds(30), nextCopies = TimeSpan.FromMinutes(5);

    private readonly SqliteConnection connection;
    private readonly Store store;
    private readonly Channel<Job> jobs =
        Channel.CreateUnbounded<Job>(new UnboundedChannelOptions { SingleReader = true, AllowSynchronousContinuations = true });
    private readonly Lines<Job> waiting = new();
    private readonly Task worker;
    private readonly DatabaseCopy copy;
    private readonly Journal journal;
    private readonly CancellationTokenSource end = new();
    private Task copying = Task.CompletedTask;
    private long rowsCopied;
    private List<string> damagedAtStart = [];

    /// <param name="luck">The seed for everything random. Without one, the results are always different.</param>
    public Database(string file, int? luck = null)
    {
        copy = new DatabaseCopy(file);

        // SQLite would create a new database, and delete the log with changes that aren't in the file yet.
        if (new FileInfo(file) is not { Exists: true, Length: > 0 } && (copy.Exists || new FileInfo(file + "-wal") is { Exists: true, Length: > 0 }))
            throw new DamagedDatabaseException(file, copy, "it is empty");

        PrivateFile.Create(file);
        CheckLocks(file);
        connection = Connect(file);
        store = new Store(connection) { Luck = new Luck(luck) };
        journal = new Journal(store, file);
        try
        {
            Open(file);
        }
        catch (Exception exception)
        {
            // The connection is closed so that a retry can open the file.
            connection.Dispose();
            string problem = $"{file} can't be used. {exception.Message}";
            throw exception switch
            {
                DamagedDatabaseException => exception,
                SqliteException { SqliteExtendedErrorCode: SQLITE_IOERR_SHMMAP } => new UnfitFolderException(file, exception),
                SqliteException { SqliteErrorCode: SQLITE_READONLY or SQLITE_CANTOPEN } => new UnauthorizedAccessException(problem, exception),
                _ => new IOException(problem, exception)
            };
        }
        worker = Task.Run(Work);
    }

    /// <summary>Runs the work in its own transaction. If it throws, all its changes are undone.</summary>
    /// <param name="player">The id of the player who makes the call; empty before a login.</param>
    public async Task<T> Run<T>(Func<Store, T> work, string player = "")
    {
        T result = default!;
        var job = new Job(player, store => result = work(store));
        if (!jobs.Writer.TryWrite(job))
            throw new ObjectDisposedException(nameof(Database));
        await job.Done.Task;
        return result;
    }

    public Task Run(Action<Store> work) => Run(store =>
    {
        work(store);
        return true;
    });

    /// <summary>Returns the player's data from the last copy in which they are intact; null if there is none.</summary>
    public PlayerCopy? FindCopy(string player) => copy.Find(player);

    /// <summary>Copies the present database to a file beside it, before damaged rows are deleted.</summary>
    public void KeepDamaged() => copy.KeepDamaged();

    /// <summary>Starts to make regular copies of the database, and a last one at the end.</summary>
    public void KeepCopies(ILogger log) => copying = Task.Run(async () =>
    {
        foreach (string player in damagedAtStart)
            log.LogWarning("The data of {Player} is damaged. Other players can go on; this one is asked at the next login.", player);

        for (TimeSpan wait = firstCopy; await HasPassed(wait); wait = nextCopies)
            await Copy(log);

        await Copy(log);
    });

    /// <summary>Finishes all work that is queued, then closes the file.</summary>
    public async ValueTask DisposeAsync()
    {
        jobs.Writer.TryComplete();
        await worker;
        await end.CancelAsync();
        await copying;
        journal.Finish();
        await connection.DisposeAsync();
        end.Dispose();
    }

    /// <summary>Opens a connection. The file must exist: a new one in the place of a lost one would be copied over the last intact copy.</summary>
    internal static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file, Mode = SqliteOpenMode.ReadWrite, Pooling = false }.ToString());
        Checksum.AddTo(connection);
        return connection;
    }

    /// <summary>
    /// Where files can't be locked, SQLite would wait half a minute for another program to release this one. Call it before SQLite opens the file:
    /// closing it here releases all locks that this process has on it.
    /// </summary>
    private static void CheckLocks(string file)
    {
        // .NET can't do so on macOS, and on Windows the lock would keep other programs from reading.
        if (!OperatingSystem.IsLinux())
            return;

        using FileStream stream = new(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        try
        {
            // A lock for reading, which excludes no other. SQLite's own are far behind the first byte.
            stream.Lock(0, 1);
        }
        catch (IOException exception)
        {
            throw new UnfitFolderException(file, exception);
        }
    }

    private async Task<bool> HasPassed(TimeSpan wait)
    {
        await Task.Delay(wait, TimeProvider.System, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        return !end.IsCancellationRequested;
    }

    private async Task Copy(ILogger log)
    {
        long rows = store.RowsWritten;
        if (rows == rowsCopied)
            return;

        try
        {
            await copy.Make();
            rowsCopied = rows;
            journal.MergeSoon();
        }
        catch (Exception exception) when (exception is SqliteException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            log.LogWarning("The database can't be copied; the last intact copy is kept. {Problem}", exception.Message);
        }
    }

    private void Open(string file)
    {
        connection.Open();
        if (Checkup.FindDamage(store, mayBeNew: !copy.Exists) is { } damage)
        {
            // Both files stay as they are, so that what is still readable can be recovered by hand.
            sqlite3_db_config(connection.Handle!, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
            throw new DamagedDatabaseException(file, copy, damage);
        }

        if (journal.HasNewLoss())
            throw new DamagedDatabaseException(file, journal.LastMerge);

        Schema.Prepare(store);
        damagedAtStart = Checkup.FindDamagedPlayers(store);
        store.DamagedPlayers.UnionWith(damagedAtStart);

        // After a crash, changes may only be in the log.
        journal.MergeIfDue();
    }

    private async Task Work()
    {
        var batch = new List<Job>();
        while (!waiting.IsEmpty || await jobs.Reader.WaitToReadAsync().ConfigureAwait(false))
        {
            Commit(batch);
            foreach (Job job in batch)
                job.Finish();
            batch.Clear();
            journal.MergeIfDue();

            // This thread belongs to a caller whose work is done, so later callers' work continues on another one.
            if (!waiting.IsEmpty || jobs.Reader.TryPeek(out _))
                await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        }
    }

    /// <summary>Runs the waiting jobs as one transaction, and adds them to the batch.</summary>
    private void Commit(List<Job> batch)
    {
        if (!TryTake(out Job? next))
            return;

        batch.Add(next);
        long start = Stopwatch.GetTimestamp();
        try
        {
            store.Begin();
            RunOne(next);
            while (batch.Count < MAX_BATCH && Stopwatch.GetElapsedTime(start) < longestBatch && TryTake(out next))
            {
                batch.Add(next);
                RunOne(next);
            }
            store.Commit();
        }
        catch (Exception exception)
        {
            // The transaction wasn't committed, so all jobs of this batch have failed.
            store.Rollback();
            store.TakeAfterCommit();
            foreach (Job job in batch)
                job.Failure ??= Explain(exception);
        }
    }

    private bool TryTake([MaybeNullWhen(false)] out Job next)
    {
        while (jobs.Reader.TryRead(out Job? job))
            waiting.Add(job.Player, job);
        return waiting.TryTake(out next);
    }

    private void RunOne(Job job)
    {
        try
        {
            store.Undoable(() =>
            {
                job.Work(store);
                return true;
            });
            job.AfterCommit = store.TakeAfterCommit();
        }
        catch (DamagedPlayerException damage) when (store.IsInTransaction && store.DamagedPlayers.Add(damage.Player))
        {
            // The damaged player is now left out of all queries, so the work can run again.
            RunOne(job);
        }
        catch (Exception exception) when (store.IsInTransaction)
        {
            job.Failure = Explain(exception);
        }
    }

    private static Exception Explain(Exception exception) =>
        exception is SqliteException { SqliteErrorCode: SQLITE_FULL } ? Refusal.NoRoom() : exception;

    private sealed class Job(string player, Action<Store> work)
    {
        public string Player => player;

        public Action<Store> Work { get; } = work;

        public TaskCompletionSource Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Action[] AfterCommit { get; set; } = [];

        public Exception? Failure { get; set; }

        public void Finish()
        {
            try
            {
                if (Failure == null)
                    Array.ForEach(AfterCommit, action => action());
            }
            catch (Exception exception)
            {
                // The changes are saved already. A caller who repeats the call gets the stored answer.
                Failure = exception;
            }

            if (Failure == null)
                Done.SetResult();
            else
                Done.SetException(Failure);
        }
    }
}
