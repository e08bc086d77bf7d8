using System.Text.Json;
using System.Text.RegularExpressions;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Takes notifications from the server: each once, whether it comes over the open line or is fetched later.</summary>
public sealed class Notifications(Client client, GameHost host)
{
    private readonly HashSet<string> processedNotifications = [];

    private Task handling = Task.CompletedTask;

    public event Action<Notification>? OnNotificationReceived;

    /// <summary>In the order in which they come, however long the server takes with each.</summary>
    public Task ReceivedNotification(IApiNotification input) =>
        processedNotifications.Add(input.Id) ? handling = Handle(input, handling) : handling;

    /// <summary>Takes what has come while the line was down, and throws away what had to stay on the server before.</summary>
    public async Task InvokeOfflineNotifications()
    {
        IApiNotification[] waiting = [.. await client.ListNotifications()];
        string[] leftovers = [.. waiting.Select(one => one.Id).Where(processedNotifications.Contains)];
        foreach (IApiNotification one in waiting)
            await ReceivedNotification(one);
        if (leftovers.Length > 0)
            await client.DeleteNotification(leftovers);
    }

    /// <summary>Throws away what has come while the player was away: what the server says of her holds all of it.</summary>
    public async Task DeleteOfflineNotifications()
    {
        bool isNew = true;
        for (int count = Client.MAX_NOTIFICATION_COUNT_PER_REQUEST; isNew && count >= Client.MAX_NOTIFICATION_COUNT_PER_REQUEST;)
        {
            string[] ids = [.. (await client.ListNotifications()).Select(waiting => waiting.Id)];
            count = ids.Length;
            isNew = ids.Count(processedNotifications.Add) > 0;
            if (count > 0)
                await client.DeleteNotification(ids);
        }
    }

    private async Task Handle(IApiNotification input, Task previous)
    {
        await previous.WhenOver();

        try
        {
            await client.DeleteNotification([input.Id]);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // It has happened all the same. It is thrown away when the line is next opened.
            host.Note($"A notification stays on the server: {failure.Message}");
        }

        try
        {
            OnNotificationReceived.Raise(new Notification((NotificationId)input.Code, ReadContent(input.Content)));
        }
        catch (JsonException failure)
        {
            host.Report($"A notification with the code {input.Code} can't be read", failure);
        }
    }

    /// <summary>Some senders write the text as if it stood within another one.</summary>
    private static Dictionary<string, object?> ReadContent(string text)
    {
        try
        {
            return Json.Read<Dictionary<string, object?>>(text) ?? [];
        }
        catch (JsonException) when (text.Contains('\\'))
        {
            return Json.Read<Dictionary<string, object?>>(Regex.Unescape(text)) ?? [];
        }
    }
}
