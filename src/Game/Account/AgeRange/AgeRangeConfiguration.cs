namespace Kestrane.Tarnhold;

/// <summary>The platforms on which the game asks the device for the user's age. The content host sends this before the login.</summary>
public sealed class AgeRangeConfiguration
{
    public bool ios_enabled = true;
    public bool android_enabled = true;
}
