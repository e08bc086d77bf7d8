using System.Buffers;
using System.IO.Pipelines;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>
/// Sends commands to a browser and receives its events. Both are JSON texts, each ended by a zero byte. All calls must come from one task
/// scheduler, on which awaited code continues.
/// </summary>
internal sealed class DevTools(Stream toBrowser, Stream fromBrowser)
{
    private static readonly JsonSerializerOptions json = new() { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    private readonly Dictionary<int, TaskCompletionSource<JsonElement>> waiting = [];
    private Task written = Task.CompletedTask;
    private int lastId;
    private bool hasEnded;

    /// <summary>Raised with an event's name and parameters. The parameters are only valid during the call.</summary>
    public event Action<string, JsonElement>? OnEvent;

    /// <summary>The id of the page that receives the commands. Without one, the browser itself receives them.</summary>
    public string? Session { get; set; }

    /// <summary>Sends commands in the order of the calls, and returns their results. Fails with the browser's error message.</summary>
    public Task<JsonElement> Send(string method, object? parameters = null)
    {
        if (hasEnded)
            return Task.FromException<JsonElement>(NewEnd());

        int id = ++lastId;
        var order = new { id, method, @params = parameters ?? new { }, sessionId = Session };
        TaskCompletionSource<JsonElement> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);
        waiting.Add(id, answer);
        written = Write(written, [.. JsonSerializer.SerializeToUtf8Bytes(order, json), 0]);
        return answer.Task;
    }

    /// <summary>Runs until the browser has ended.</summary>
    public async Task Listen()
    {
        PipeReader reader = PipeReader.Create(fromBrowser);
        try
        {
            while (true)
            {
                ReadResult read = await reader.ReadAsync();
                ReadOnlySequence<byte> rest = read.Buffer;
                while (rest.PositionOf((byte)0) is { } end)
                {
                    Hear(rest.Slice(0, end));
                    rest = rest.Slice(rest.GetPosition(1, end));
                }

                if (read.IsCompleted)
                    break;

                reader.AdvanceTo(rest.Start, rest.End);
            }
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException)
        {
            // The browser ended while a message was being read.
        }

        hasEnded = true;
        foreach (TaskCompletionSource<JsonElement> answer in waiting.Values)
            answer.TrySetException(NewEnd());

        waiting.Clear();
    }

    private static IOException NewEnd() => new("The browser has ended.");

    private async Task Write(Task before, byte[] order)
    {
        await before;
        try
        {
            await toBrowser.WriteAsync(order);
            await toBrowser.FlushAsync();
        }
        catch (Exception error) when (error is IOException or ObjectDisposedException)
        {
            // This isn't an error: the waiting calls fail when the browser ends.
        }
    }

    private void Hear(ReadOnlySequence<byte> text)
    {
        using JsonDocument document = JsonDocument.Parse(text);
        JsonElement message = document.RootElement;
        if (!message.TryGetProperty("id", out JsonElement id))
            OnEvent?.Invoke(message.GetProperty("method").GetString()!, message.GetProperty("params"));
        else if (waiting.Remove(id.GetInt32(), out TaskCompletionSource<JsonElement>? answer))
        {
            if (message.TryGetProperty("error", out JsonElement error))
                answer.TrySetException(new InvalidOperationException($"The browser refused: {error.GetProperty("message").GetString()}"));
            else
                answer.TrySetResult(message.GetProperty("result").Clone());
        }
    }
}
