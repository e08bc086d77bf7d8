namespace Kestrane.Tarnhold;

/// <summary>How an attempt to buy something has ended.</summary>
public enum PurchaseEnd
{
    /// <summary>The player has paid, and has what it brings.</summary>
    Bought,

    /// <summary>The price is higher than what the player has.</summary>
    TooPoor,

    /// <summary>The player has thought better of it.</summary>
    Cancelled,

    /// <summary>It was to be paid by watching something to its end.</summary>
    NotWatched,

    /// <summary>It isn't for sale any more, or the server has refused it.</summary>
    Refused,
}
