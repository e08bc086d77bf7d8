namespace Kestrane.Tolvik;

/// <summary>How an offer is shown. The numbers are stored and sent: never reorder them.</summary>
public enum PromotionItemOfferType
{
    Default = 0,
    Multiple,
    LimitedOffer,
    FloatingOffer,
}
