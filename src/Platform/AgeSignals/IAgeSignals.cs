namespace Kestrane.Platform;

/// <summary>What the device's store knows of its user's age. A phone has it, a desktop doesn't.</summary>
public interface IAgeSignals
{
    /// <summary>Throws <see cref="AgeSignalsException"/>.</summary>
    Task<AgeSignalsResult> CheckAgeSignals();
}
