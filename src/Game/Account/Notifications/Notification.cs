namespace Kestrane.Tolvik;

/// <summary>A message from the server about something that other players have done.</summary>
/// <param name="Data">Its keys depend on the code.</param>
public readonly record struct Notification(NotificationId Code, Dictionary<string, object?> Data);
