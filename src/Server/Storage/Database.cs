using System.Threading.Channels;
using Microsoft.Data.Sqlite;
using static SQLitePCL.raw;

namespace Kestrane.Server;

/// <summary>
/// The server's one file. All work runs one after another on one connection. What has queued up meanwhile is committed
/// together, and nobody gets an answer before the commit is safe on the disk. Where
/// nothing else is going on, the caller's own thread does the work: waking another would take as long.
/// </summary>
internal sealed class Database : IAsyncDisposable
{
    private const int MAX_BATCH = 64;

    private readonly SqliteConnection connection;
    private readonly Store store;
    private readonly Channel<Job> jobs =
        Channel.CreateUnbounded<Job>(new UnboundedChannelOptions { SingleReader = true, AllowSynchronousContinuations = true });
    private readonly Task worker;

    public Database(string file)
    {
        PrivateFile.Create(file);
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        store = new Store(connection);
        try
        {
            connection.Open();
            Schema.Prepare(store);
        }
        catch (Exception exception)
        {
            // Whoever tries again needs the file free.
            connection.Dispose();
            throw new IOException($"{file} can't be used. {exception.Message}", exception);
        }
        worker = Task.Run(Work);
    }

    /// <summary>Runs the work in its own transaction. When it throws, nothing that it changed is kept.</summary>
    public async Task<T> Run<T>(Func<Store, T> work)
    {
        T result = default!;
        var job = new Job(store => result = work(store));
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

    /// <summary>Finishes what was asked for, then closes the file.</summary>
    public async ValueTask DisposeAsync()
    {
        jobs.Writer.TryComplete();
        await worker;
        await connection.DisposeAsync();
    }

    private async Task Work()
    {
        var batch = new List<Job>();
        while (await jobs.Reader.WaitToReadAsync().ConfigureAwait(false))
        {
            while (batch.Count < MAX_BATCH && jobs.Reader.TryRead(out Job? job))
                batch.Add(job);

            Commit(batch);
            foreach (Job job in batch)
                job.Finish();
            batch.Clear();

            // The thread is a caller's, who has an answer by now and shouldn't work for those that came later.
            if (jobs.Reader.TryPeek(out _))
                await Task.CompletedTask.ConfigureAwait(ConfigureAwaitOptions.ForceYielding);
        }
    }

    private void Commit(List<Job> batch)
    {
        try
        {
            store.Execute("BEGIN IMMEDIATE");
            foreach (Job job in batch)
                RunOne(job);
            store.Execute("COMMIT");
        }
        catch (Exception exception)
        {
            // Without the commit nobody's change is kept, so everybody has failed.
            if (store.IsInTransaction)
                store.Execute("ROLLBACK");
            store.TakeAfterCommit();
            foreach (Job job in batch)
                job.Failure ??= Explain(exception);
        }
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
        catch (Exception exception) when (store.IsInTransaction)
        {
            job.Failure = Explain(exception);
        }
    }

    private static Exception Explain(Exception exception) =>
        exception is SqliteException { SqliteErrorCode: SQLITE_FULL } ? Refusal.NoRoom() : exception;

    private sealed class Job(Action<Store> work)
    {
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
                // The change stands. A caller that asks again gets its stored answer.
                Failure = exception;
            }

            if (Failure == null)
                Done.SetResult();
            else
                Done.SetException(Failure);
        }
    }
}
