namespace Kestrane.Tolvik;

/// <summary>The place where an item is for sale. The numbers are stored and sent: never reorder them.</summary>
public enum PromotionType
{
    NonExistent = 0,
    Shop,
    General,
    Pack,
    Sale,
    MultiOffer,
    OutOfEnergyType,
}
