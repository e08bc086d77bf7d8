using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Tells the player what has become of tools that were left over when their event ended. Several events share one notification.</summary>
public sealed class LeftoverNotification : Notification
{
    /// <summary>The server sends no notifications with this code.</summary>
    internal const int CODE = -2;
    private const string LINES = "lines", UNKNOWN_EVENT = "An event";

    /// <param name="currency">Its picture takes the place of a face.</param>
    /// <param name="tools">
    /// What players call so much of the currency, such as "rockets". It is empty if the event ran before the game remembered that.
    /// </param>
    /// <param name="tellSeen">Called when the player has had time to read it.</param>
    internal static void Tell(Notifications place, string currency, long left, string tools, string eventName, Action tellSeen)
    {
        string name = eventName.Length > 0 ? eventName : UNKNOWN_EVENT;
        string what = tools.Length > 0 ? tools : new EventTools().Name(left);
        string line = $"{name}{(char.IsPunctuation(name[^1]) ? "" : ":")} {Conversion.FormatNumber(left)} {what} gone";
        if (place.FindWaiting(CODE) is { } others)
            (others[LINES], others[Notifications.SEEN]) = ($"{others[LINES]}\n{line}", (Action)others[Notifications.SEEN]! + tellSeen);
        else
        {
            place.ShowNotification(new()
            {
                ["notification_code"] = (NotificationId)CODE,
                ["avatar"] = currency,
                [LINES] = line,
                [Notifications.SEEN] = tellSeen,
            });
        }
    }

    public override Task Open(Dictionary<string, object?> dictionary)
    {
        text.Text = $"Time's up!\n{Label.Escape($"{dictionary[LINES]}")}";
        return base.Open(dictionary);
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => "";
}
