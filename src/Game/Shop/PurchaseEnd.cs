namespace Kestrane.Tarnhold;

/// <summary>How an attempt to buy something has ended.</summary>
public enum PurchaseEnd
{
    Bought,

    TooPoor,

    Cancelled,

    /// <summary>The item costs watching an advert, and the player hasn't watched one to its end.</summary>
    NotWatched,

    /// <summary>The item isn't for sale any more, or the server has refused the purchase.</summary>
    Refused,
}
