using System.Threading.Channels;

namespace Kestrane.Server;

/// <summary>Messages that wait to be handled or sent, limited in number and size.</summary>
internal sealed class MessageQueue
{
    private const int MAX_WAITING = 1000, MAX_WAITING_BYTES = 2 * Connection.MAX_MESSAGE_BYTES;

    private readonly Channel<byte[]> messages = Channel.CreateBounded<byte[]>(MAX_WAITING);
    private int bytes;

    public bool IsHalfFull => messages.Reader.Count >= MAX_WAITING / 2 || bytes >= MAX_WAITING_BYTES / 2;

    /// <summary>Adds a message. Returns false if the queue is full; the socket then has to be closed, because the message is lost.</summary>
    public bool TryAdd(byte[] message)
    {
        if (Interlocked.Add(ref bytes, message.Length) <= MAX_WAITING_BYTES && messages.Writer.TryWrite(message))
            return true;

        Interlocked.Add(ref bytes, -message.Length);
        return false;
    }

    public void Complete() => messages.Writer.TryComplete();

    /// <summary>Returns messages as they arrive, until the queue is completed.</summary>
    public async IAsyncEnumerable<byte[]> TakeAll()
    {
        await foreach (byte[] message in messages.Reader.ReadAllAsync())
        {
            Interlocked.Add(ref bytes, -message.Length);
            yield return message;
        }
    }
}
