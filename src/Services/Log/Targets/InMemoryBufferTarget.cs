/*
 * Keeps the newest log text in a ring of characters, so memory stays fixed however much is logged.
 * Write moves the position on and wraps at the end, and GetContents puts the two halves back in
 * order. Both take the same lock, and GetLastLogs goes through GetContents.
 */
using System.Text;

namespace Vantry;

/// <summary>Stores the last characters of the log in memory.</summary>
public sealed class InMemoryBufferTarget(int sizeInBytes) : Target, ILogStorage, ILogsLimitedStorage
{
    private readonly Lock access = new();
    private readonly char[] buffer = new char[sizeInBytes];
    private int curPos;
    private bool bufferFull;

    public override void Write(string content)
    {
        lock (access)
        {
            // If the text is longer than the buffer, only its end is stored.
            ReadOnlySpan<char> rest = content.AsSpan(Math.Max(0, content.Length - buffer.Length));
            // With 10 places, position 8 and 5 characters, 2 fill the end, 3 go to the start, and
            // the position becomes 3.
            int room = Math.Min(rest.Length, buffer.Length - curPos);
            rest[..room].CopyTo(buffer.AsSpan(curPos));
            rest[room..].CopyTo(buffer);
            bufferFull |= room < rest.Length;
            curPos = room < rest.Length ? rest.Length - room : curPos + room;
        }
    }

    public string GetContents()
    {
        // Once the ring has wrapped, the oldest character is at curPos, so that part comes first.
        lock (access)
            return bufferFull ? string.Concat(buffer.AsSpan(curPos), buffer.AsSpan(0, curPos)) : new string(buffer, 0, curPos);
    }

    public byte[]?[] GetLastLogs(int count) => GetLastLogs(count, 0);

    /// <summary>
    /// Returns one entry whatever the count, since there is a single buffer. A limit of 0 or less
    /// means no cut.
    /// </summary>
    public byte[]?[] GetLastLogs(int count, long numberOfLastBytesPerItem)
    {
        string contents = GetContents();
        bool isCut = numberOfLastBytesPerItem > 0 && numberOfLastBytesPerItem < contents.Length;
        return [Encoding.UTF8.GetBytes(isCut ? contents[^(int)numberOfLastBytesPerItem..] : contents)];
    }
}
