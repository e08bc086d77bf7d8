using System.Collections.Concurrent;
using System.Text;

namespace Vantry;

/// <summary>Writes a log file on a separate thread, so that logging never waits for the disk.</summary>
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
            // The log was closed meanwhile, so the text is dropped.
        }
    }

    /// <summary>Writes the remaining texts and closes the file. Later texts are dropped.</summary>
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

                // While more texts are waiting, they are collected in the buffer.
                if (texts.Count == 0)
                    writer.Flush();
            }
        }
        catch (IOException)
        {
            // If the disk is full, the log ends, but not the program.
            texts.CompleteAdding();
        }
        finally
        {
            completion.Set();
        }
    }
}
