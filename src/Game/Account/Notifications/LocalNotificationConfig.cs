namespace Kestrane.Tarnhold;

public sealed class LocalNotificationConfig
{
    public LocalNotificationId id;
    public LocalNotificationType type;
    public bool isActive;
    public string title = "";
    public string body = "";
    public int secondsToWait;

    /// <summary>When it is due, in the words of its kind.</summary>
    public Dictionary<string, object?> rules = [];
}
