using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The feature that bundle items of a kind belong to: it opens the pack, starts the booster or plays the game.</summary>
public interface IBundleItemOwner
{
    /// <summary>Gives the player an item that the server has granted already. Completes when the player is done with it.</summary>
    Task Receive(IBundleItem item, PrizeOccasion occasion);
}
