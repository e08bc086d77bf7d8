namespace Kestrane.Platform;

/// <summary>The outcome of a trial payment.</summary>
public enum TrialAnswer
{
    Cancel,
    Pay,

    /// <summary>The shop doesn't take the player's money.</summary>
    Refuse,

    /// <summary>The payment succeeds, but the game only hears of it at its next start.</summary>
    BreakOff,
}
