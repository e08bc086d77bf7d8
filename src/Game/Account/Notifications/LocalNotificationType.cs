namespace Kestrane.Tarnhold;

/// <summary>Which switch in the settings holds it back.</summary>
public enum LocalNotificationType
{
    General,
    Social
}
