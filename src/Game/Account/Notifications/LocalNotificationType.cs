namespace Kestrane.Tarnhold;

/// <summary>The switch in the settings that the notification depends on.</summary>
public enum LocalNotificationType
{
    General,
    Social
}
