namespace Kestrane.Tarnhold;

/// <summary>What came of connecting Facebook.</summary>
public enum FacebookConnection
{
    /// <summary>Nothing has changed.</summary>
    failed,

    /// <summary>It now opens the account that is played.</summary>
    linked,

    /// <summary>The device now plays the account that it opened before.</summary>
    login,

    /// <summary>The player didn't want to change accounts; nothing has changed.</summary>
    declined
}
