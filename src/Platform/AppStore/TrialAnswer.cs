namespace Kestrane.Platform;

/// <summary>How a payment on trial is to go.</summary>
public enum TrialAnswer
{
    Cancel,
    Pay,

    /// <summary>The shop doesn't take the player's money.</summary>
    Refuse,

    /// <summary>It is paid, but the game doesn't hear of it before its next start.</summary>
    BreakOff,
}
