using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A steal as its screen knows it: box after box, until the jackpot or the alarm.</summary>
public interface IStealGame : ISocial
{
    /// <summary>Coins from the start, now and with the jackpot, for a bet of 1.</summary>
    int MinBankAmout { get; }
    int BankAmount { get; }
    int PotentialCoins { get; }

    /// <summary>Opens whichever box was pressed: what is in the next one was decided before.</summary>
    StealStep GetNextItem();
}
