namespace Kestrane.Ombrix;

/// <summary>Pieces of an offer that look different from one another.</summary>
public enum MultiOfferItemType
{
    None = -1,
    Default,
    BigPrize,

    /// <summary>Earned by playing.</summary>
    TaskOffer,
}
