namespace Kestrane.Platform;

/// <summary>Provides the user's age as the device's store knows it. Phones have this, desktops don't.</summary>
public interface IAgeSignals
{
    /// <summary>Returns the user's status and age. Throws <see cref="AgeSignalsException"/> on failure.</summary>
    Task<AgeSignalsResult> CheckAgeSignals();
}
