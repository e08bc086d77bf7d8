namespace Kestrane.Ombrix;

/// <summary>The types of sections, which have different looks.</summary>
public enum MultiOfferItemType
{
    None = -1,
    Default,
    BigPrize,

    /// <summary>A section that is earned by playing.</summary>
    TaskOffer,
}
