namespace Kestrane.Tarnhold;

/// <summary>How a notification is to be taken.</summary>
public enum NotificationProcessType
{
    Default,

    /// <summary>It has waited until the bank was read again: what it has changed there is counted already.</summary>
    IgnorePlayerBalance
}
