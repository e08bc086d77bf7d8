namespace Kestrane.Tolvik;

/// <summary>Where something is for sale. The numbers are stored and sent: never reorder them.</summary>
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
