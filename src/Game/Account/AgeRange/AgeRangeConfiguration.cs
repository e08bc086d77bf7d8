namespace Kestrane.Tarnhold;

/// <summary>Where the game asks the device for its user's age, as the content host says before the login.</summary>
public sealed class AgeRangeConfiguration
{
    public bool ios_enabled = true;
    public bool android_enabled = true;
}
