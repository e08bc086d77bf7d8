using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A steal as its screen knows it: the player opens boxes until the jackpot or the alarm.</summary>
public interface IStealGame : ISocial
{
    /// <summary>The coins at the start, now, and with the jackpot, for a bet of 1.</summary>
    int MinBankAmout { get; }
    int BankAmount { get; }
    int PotentialCoins { get; }

    /// <summary>Whether the player may leave before the end.</summary>
    bool CanLeave { get; }

    /// <summary>Opens the pressed box. The contents are in a fixed order, whichever box is pressed.</summary>
    StealStep GetNextItem();

    /// <summary>Ends the steal. The player keeps the coins that they have so far.</summary>
    void EndGame();
}
