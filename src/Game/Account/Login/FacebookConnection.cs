namespace Kestrane.Tarnhold;

/// <summary>The result of connecting a Facebook account.</summary>
public enum FacebookConnection
{
    /// <summary>The connection failed; the player's account is unchanged.</summary>
    failed,

    linked,

    /// <summary>The Facebook account was linked already, and the device now plays the account behind it.</summary>
    login,

    /// <summary>The player didn't want to change accounts; nothing has changed.</summary>
    declined
}
