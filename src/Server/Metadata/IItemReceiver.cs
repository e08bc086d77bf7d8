namespace Kestrane.Server;

/// <summary>
/// Stores items of prizes, such as tickets, packs and characters. Every class that implements it is found, and called for each item.
/// </summary>
internal interface IItemReceiver
{
    void Receive(PlayerSession player, CatalogItem item);
}
