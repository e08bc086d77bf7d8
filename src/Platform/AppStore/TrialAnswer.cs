namespace Kestrane.Platform;

public enum TrialAnswer
{
    Cancel,
    Pay,

    /// <summary>The store refuses the payment.</summary>
    Refuse,

    /// <summary>The payment succeeds, but the game only receives the receipt at its next start.</summary>
    BreakOff,

    /// <summary>The player pays in the publisher's web shop.</summary>
    PayInWebShop,
}
