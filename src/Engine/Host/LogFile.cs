namespace Kestrane.Engine;

/// <summary>Errors and diagnostics for support. Keeps the last two files.</summary>
internal sealed class LogFile(string path, TimeProvider time) : IDisposable
{
    private const long MAX_LENGTH = 512 * 1024;

    private readonly Lock access = new();
    private StreamWriter? writer;
    private bool isClosed;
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
            last = text;
            WriteLine(text);
        }
    }

    public void Dispose()
    {
        lock (access)
        {
            WriteRepeats();
            Close();
        }
    }

    private void WriteRepeats()
    {
        if (repeats > 0)
            WriteLine($"(and {repeats} times more)");

        repeats = 0;
    }

    private void WriteLine(string text)
    {
        if (isClosed)
            return;

        try
        {
            if (writer is { BaseStream.Length: > MAX_LENGTH })
            {
                writer.Dispose();
                writer = null;
            }

            writer ??= Open();
            writer.WriteLine($"{time.GetLocalNow():yyyy-MM-dd HH:mm:ss.fff zzz} {text}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A full disk must not end the game.
            Close();
            Terminal.Write($"No more log, it can't be written: {error.Message}");
        }
    }

    private void Close()
    {
        isClosed = true;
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
        if (new FileInfo(path) is { Exists: true, Length: > MAX_LENGTH })
            File.Move(path, Path.ChangeExtension(path, ".old.txt"), overwrite: true);

        return new StreamWriter(path, append: true) { AutoFlush = true };
    }
}
