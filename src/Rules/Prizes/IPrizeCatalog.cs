namespace Kestrane.Tolvik;

/// <summary>Decides which prizes the player can get now.</summary>
public interface IPrizeCatalog
{
    /// <summary>Returns the prize, or its backup if the player can't get the prize.</summary>
    PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set);
}
