using System.Collections.Concurrent;
using System.Text;

namespace Vantry;

/// <summary>A log file that a thread of its own writes, so that logging never waits for the disk.</summary>
public sealed class FastFileTarget : Target, ILogStorage, ILogsLimitedStorage
{
    private readonly BlockingCollection<string> texts = [];
    private readonly ManualResetEventSlim completion = new();
    private readonly string directory;
    private int isDisposed;

    public FastFileTarget(IFormatter? formatter, string logFilePath) : base(formatter)
    {
        directory = Path.GetDirectoryName(logFilePath) is { Length: > 0 } folder
            ? folder
            : throw new ArgumentException("The log file needs a folder.", nameof(logFilePath));
        Directory.CreateDirectory(directory);
        FileStream file = new(logFilePath, FileMode.Create, FileAccess.Write, FileShare.Read);
        new Thread(() => WriteAll(file)) { IsBackground = true, Name = "Log file" }.Start();
    }

    public override void Write(string content)
    {
        if (texts.IsAddingCompleted)
            return;

        try
        {
            texts.Add(content);
        }
        catch (InvalidOperationException)
        {
            // The last flush came in between; later texts are dropped.
        }
    }

    /// <summary>Writes what is left and closes the file for good.</summary>
    public override void Flush()
    {
        if (Interlocked.Exchange(ref isDisposed, 1) == 1)
            return;

        texts.CompleteAdding();
        completion.Wait();
    }

    public byte[]?[] GetLastLogs(int count) => GetLastLogs(count, 0);
    public byte[]?[] GetLastLogs(int count, long numberOfLastBytesPerItem) =>
        LogFiles.ReadLast(directory, count, numberOfLastBytesPerItem);

    private void WriteAll(FileStream file)
    {
        try
        {
            using StreamWriter writer = new(file, Encoding.UTF8);
            foreach (string text in texts.GetConsumingEnumerable())
            {
                writer.Write(text);

                // While more comes, the buffer does its work.
                if (texts.Count == 0)
                    writer.Flush();
            }
        }
        catch (IOException)
        {
            // A full disk ends the log, not the program.
            texts.CompleteAdding();
        }
        finally
        {
            completion.Set();
        }
    }
}
