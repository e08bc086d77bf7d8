using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A steal as its screen knows it: box after box, until the jackpot or the alarm.</summary>
public interface IStealGame : ISocial
{
    /// <summary>Coins from the start, now and with the jackpot, for a bet of 1.</summary>
    int MinBankAmout { get; }
    int BankAmount { get; }
    int PotentialCoins { get; }

    /// <summary>The player may go home before the end.</summary>
    bool CanLeave { get; }

    /// <summary>Opens whichever box was pressed: what is in the next one was decided before.</summary>
    StealStep GetNextItem();

    /// <summary>The player goes home with what is in the bank.</summary>
    void EndGame();
}
