namespace Kestrane.Engine;

/// <summary>Errors and diagnostics for support. Keeps the last two files.</summary>
internal sealed class LogFile(string path, TimeProvider time) : IDisposable
{
    private const long MAX_LENGTH = 512 * 1024;

    /// <summary>On a full disk, an attempt for every line would slow the game.</summary>
    private static readonly TimeSpan pause = TimeSpan.FromSeconds(1);

    private readonly Lock access = new();
    private StreamWriter? writer;
    private long limit = MAX_LENGTH;
    private bool isClosed, hasFailed;
    private long lastFailure;
    private int missing;
    private string last = "";
    private int repeats;

    public void Write(string text)
    {
        lock (access)
        {
            // A step that fails in every frame would push everything else out of the log.
            if (text == last)
            {
                repeats++;
                return;
            }

            WriteRepeats();
            last = WriteLine(text) ? text : "";
        }
    }

    public void Dispose()
    {
        lock (access)
        {
            WriteRepeats();
            isClosed = true;
            Release();
        }
    }

    private void WriteRepeats()
    {
        if (repeats > 0)
            WriteLine($"(and {repeats} times more)");

        repeats = 0;
    }

    /// <summary>Returns false if the line couldn't be written. The next one that can says how many are missing.</summary>
    private bool WriteLine(string text)
    {
        if (isClosed || (missing > 0 && time.GetElapsedTime(lastFailure) < pause))
        {
            missing++;
            return false;
        }

        try
        {
            if (writer != null && writer.BaseStream.Length > limit)
            {
                writer.Dispose();
                writer = null;
            }

            writer ??= Open();

            // The disk may have become full in the middle of a line, so this begins a new one.
            if (missing > 0)
                writer.WriteLine($"{Environment.NewLine}(lines that couldn't be written: {missing})");

            missing = 0;
            writer.WriteLine($"{time.GetLocalNow():yyyy-MM-dd HH:mm:ss.fff zzz} {text}");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A full disk must not end the game.
            Release();
            missing++;
            lastFailure = time.GetTimestamp();
            if (!hasFailed)
                Terminal.Write($"The log can't be written for now: {error.Message}");

            hasFailed = true;
            return false;
        }
    }

    private void Release()
    {
        try
        {
            writer?.Dispose();
        }
        catch (IOException)
        {
            // The last line is still in the writer's buffer, and there is no room for it.
        }

        writer = null;
    }

    private StreamWriter Open()
    {
        if (new FileInfo(path) is { Exists: true } log && log.Length > limit)
        {
            try
            {
                File.Move(path, Path.ChangeExtension(path, ".old.txt"), overwrite: true);
                limit = MAX_LENGTH;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // On Windows, somebody may have it open. It goes on in the same file until it has grown by as much again.
                limit = log.Length + MAX_LENGTH;
            }
        }

        return new StreamWriter(path, append: true) { AutoFlush = true };
    }
}
