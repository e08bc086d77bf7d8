using System.Text.Json;
using System.Text.RegularExpressions;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Handles each of the server's notifications once, whether it arrives over the open connection or is fetched later.</summary>
public sealed class Notifications(Client client, GameHost host)
{
    private readonly HashSet<string> processedNotifications = [];

    private Task handling = Task.CompletedTask;

    public event Action<Notification>? OnNotificationReceived;

    /// <summary>Notifications are handled in the order of their arrival, however long the server takes to delete each.</summary>
    public Task ReceivedNotification(IApiNotification input) =>
        processedNotifications.Add(input.Id) ? handling = Handle(input, handling) : handling;

    /// <summary>
    /// Handles notifications that were missed while the connection was down, and deletes handled ones that couldn't be deleted before.
    /// </summary>
    public async Task InvokeOfflineNotifications()
    {
        IApiNotification[] waiting = [.. await client.ListNotifications()];
        string[] leftovers = [.. waiting.Select(one => one.Id).Where(processedNotifications.Contains)];
        foreach (IApiNotification one in waiting)
            await ReceivedNotification(one);
        if (leftovers.Length > 0)
            await client.DeleteNotification(leftovers);
    }

    /// <summary>Deletes the notifications that were created before a time of the server's, without handling them.</summary>
    public async Task DeleteOfflineNotifications(DateTime end)
    {
        bool isNew = true;
        for (int count = Client.MAX_NOTIFICATION_COUNT_PER_REQUEST; isNew && count >= Client.MAX_NOTIFICATION_COUNT_PER_REQUEST;)
        {
            string[] ids = [.. (await client.ListNotifications()).Where(IsPast).Select(waiting => waiting.Id)];
            count = ids.Length;
            isNew = ids.Count(processedNotifications.Add) > 0;
            if (count > 0)
                await client.DeleteNotification(ids);
        }

        // The server's time comes in whole seconds.
        bool IsPast(IApiNotification waiting) => Dates.FindServerDate(waiting.CreateTime) is not { } created || created.AddSeconds(1) <= end;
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
            // The notification still counts. It is deleted after the next reconnect.
            host.Note($"A notification couldn't be deleted: {failure.Message}");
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

    /// <summary>Some senders escape the JSON as if it stood within another string.</summary>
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
