namespace Kestrane.Tolvik;

/// <summary>Decides whether a bundle item may be granted now.</summary>
public interface IBundleItemHandler
{
    bool IsGrantingAvailable(IBundleItem item);
}
