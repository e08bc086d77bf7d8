namespace Kestrane.Tolvik;

/// <summary>Knows which rewards can be given now.</summary>
public interface IPrizeCatalog
{
    /// <summary>The reward, or its backup where it can't be given.</summary>
    PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set);
}
