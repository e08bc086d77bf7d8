namespace Kestrane.Platform;

public enum TrialAnswer
{
    Cancel,
    Pay,

    /// <summary>The shop doesn't take the player's money.</summary>
    Refuse,

    /// <summary>The payment succeeds, but the game only hears of it at its next start.</summary>
    BreakOff,
}
