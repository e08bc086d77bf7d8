using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Tells the player in one line what has become of tokens that were left over when their event ended.</summary>
public sealed class LeftoverNotification : Notification
{
    /// <summary>The server sends no notifications with this code.</summary>
    internal const int CODE = -2;

    /// <param name="currency">Its picture takes the place of a face.</param>
    internal static Dictionary<string, object?> Describe(string currency, long left) =>
        new() { ["notification_code"] = (NotificationId)CODE, ["avatar"] = currency, ["left"] = left };

    public override Task Open(Dictionary<string, object?> dictionary)
    {
        text.Text = $"The event is over.\nLeft over and gone: {Conversion.FormatNumber((long)dictionary["left"]!)}";
        return base.Open(dictionary);
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => "";
}
