namespace Kestrane.Tolvik;

/// <summary>The server's reply to "GrantUnlockPrize".</summary>
public sealed class UnlockPrizeReply
{
    /// <summary>The player's level as the server knows it.</summary>
    public int Level;

    /// <summary>Null if the level gives no prize, or the player has seen it already.</summary>
    public WaitingPrize? Prize;

    /// <summary>Whether this call has paid the prize. If not, the bank that was read at the start includes it.</summary>
    public bool IsNew;
}
