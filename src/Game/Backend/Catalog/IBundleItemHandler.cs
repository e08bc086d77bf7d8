namespace Kestrane.Tolvik;

/// <summary>Decides whether a bundle item may be granted now.</summary>
public interface IBundleItemHandler
{
    bool IsGrantingAvailable(IBundleItem item);

    /// <summary>Whether such items may be granted once the player has reached that level, as far as that is known.</summary>
    bool WillBeAvailable(int level);
}
