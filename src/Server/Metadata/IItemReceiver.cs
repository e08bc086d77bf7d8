namespace Kestrane.Server;

/// <summary>
/// Stores items of prizes, such as tickets, packs and characters. Every class that implements it is found, and called for each item.
/// </summary>
internal interface IItemReceiver
{
    void Receive(PlayerSession player, CatalogItem item);

    /// <summary>Whether the player can use the item now. Goods that hold nothing else aren't sold.</summary>
    bool IsOfUse(PlayerSession player, CatalogItem item) => true;
}
