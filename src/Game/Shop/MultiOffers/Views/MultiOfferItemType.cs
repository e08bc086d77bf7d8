namespace Kestrane.Ombrix;

/// <summary>Pieces of an offer that look different from one another.</summary>
public enum MultiOfferItemType
{
    None = -1,
    Default,
    BigPrize,

    /// <summary>A section that is earned by playing.</summary>
    TaskOffer,
}
