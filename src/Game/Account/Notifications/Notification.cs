namespace Kestrane.Tolvik;

/// <summary>Something that others have done, as the server tells the player.</summary>
/// <param name="Data">What there is to say depends on the code.</param>
public readonly record struct Notification(NotificationId Code, Dictionary<string, object?> Data);
