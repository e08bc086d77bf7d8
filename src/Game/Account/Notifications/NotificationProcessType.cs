namespace Kestrane.Tarnhold;

public enum NotificationProcessType
{
    Default,

    /// <summary>The notification was queued in lite mode. The bank has been read since and contains its changes already.</summary>
    IgnorePlayerBalance
}
