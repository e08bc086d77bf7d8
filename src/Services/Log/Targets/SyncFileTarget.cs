using System.Text;

namespace Vantry;

/// <summary>Writes a log file at once, so that logging waits for the disk.</summary>
public sealed class SyncFileTarget : Target, ILogStorage, ILogsLimitedStorage
{
    private readonly Lock syncRoot = new();
    private readonly TextWriter writer;
    private readonly string directory;

    public SyncFileTarget(string logFilePath) : this(null, logFilePath, false)
    {
    }

    /// <summary>Opens the file. If that fails, nothing is written.</summary>
    public SyncFileTarget(IFormatter? formatter, string logFilePath, bool autoFlush) : base(formatter)
    {
        directory = Path.GetDirectoryName(Path.GetFullPath(logFilePath))!;
        try
        {
            Directory.CreateDirectory(directory);
            FileStream file = new(logFilePath, FileMode.Create, FileAccess.Write, FileShare.Read);
            writer = new StreamWriter(file, Encoding.UTF8) { AutoFlush = autoFlush };
        }
        catch (IOException)
        {
            writer = TextWriter.Null;
        }
    }

    public override void Write(string content)
    {
        lock (syncRoot)
            writer.Write(content);
    }

    public override void Flush()
    {
        lock (syncRoot)
        {
            try
            {
                writer.Flush();
            }
            catch (IOException)
            {
                // The disk is full. The text stays in the buffer until the next write.
            }
        }
    }

    public byte[]?[] GetLastLogs(int count) => GetLastLogs(count, 0);

    public byte[]?[] GetLastLogs(int count, long numberOfLastBytesPerItem)
    {
        lock (syncRoot)
        {
            Flush();
            return LogFiles.ReadLast(directory, count, numberOfLastBytesPerItem);
        }
    }
}
