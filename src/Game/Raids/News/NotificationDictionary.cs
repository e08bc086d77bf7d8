namespace Kestrane.Ombrix;

public readonly record struct NotificationDictionary(int Id, Notification notification);
