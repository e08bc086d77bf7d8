namespace Kestrane.Ombrix;

/// <summary>What says which notification.</summary>
/// <param name="Id">The notification's code.</param>
public readonly record struct NotificationDictionary(int Id, Notification notification);
