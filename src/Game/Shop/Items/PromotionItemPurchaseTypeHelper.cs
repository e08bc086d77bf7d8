/*
 * Turns the record's offer_type into the enum value behind ShopItem.OfferType. Matching is exact
 * and case-sensitive, so null, unknown text and "single_offer" all give Default.
 */
namespace Kestrane.Tolvik;

/// <summary>The kinds of offers as the server writes them.</summary>
public static class PromotionItemPurchaseTypeHelper
{
    public const string DEFAULT_OFFER = "single_offer";
    public const string MULTI_OFFER = "multi_offer";
    public const string LIMITED_OFFER = "limited_offer";
    public const string FLOATING_OFFER = "floating_offer";

    public static PromotionItemOfferType GetPurchaseType(string? text) => text switch
    {
        MULTI_OFFER => PromotionItemOfferType.Multiple,
        LIMITED_OFFER => PromotionItemOfferType.LimitedOffer,
        FLOATING_OFFER => PromotionItemOfferType.FloatingOffer,
        _ => PromotionItemOfferType.Default,
    };
}
