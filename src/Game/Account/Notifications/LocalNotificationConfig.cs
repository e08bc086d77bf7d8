namespace Kestrane.Tarnhold;

public sealed class LocalNotificationConfig
{
    public LocalNotificationId id;
    public LocalNotificationType type;
    public bool isActive;
    public string title = "";
    public string body = "";
    public int secondsToWait;

    /// <summary>When the notification is due. The keys depend on its type.</summary>
    public Dictionary<string, object?> rules = [];
}
