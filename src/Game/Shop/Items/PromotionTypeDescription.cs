namespace Kestrane.Tolvik;

/// <summary>The types as the server writes them.</summary>
public static class PromotionTypeDescription
{
    public const string SHOP = "shop", GENERAL = "general", PACK = "pack", SALE = "sale", OUT_OF_ENERGY = "out_of_energy";

    public static string GetDescription(PromotionType type) => type switch
    {
        PromotionType.Shop => SHOP,
        PromotionType.General => GENERAL,

        // A multi-offer is a pack of several sections.
        PromotionType.Pack or PromotionType.MultiOffer => PACK,
        PromotionType.Sale => SALE,
        PromotionType.OutOfEnergyType => OUT_OF_ENERGY,
        _ => "",
    };
}
