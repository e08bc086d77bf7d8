namespace Kestrane.Tolvik;

/// <summary>The server's reply to "GrantUnlockPrize".</summary>
public sealed class UnlockPrizeReply
{
    /// <summary>The player's, as far as the server knows.</summary>
    public int Level;

    /// <summary>Missing where the level brings none, or the player has seen it.</summary>
    public WaitingPrize? Prize;

    /// <summary>It was paid just now. Otherwise the bank holds it since the start.</summary>
    public bool IsNew;
}
