namespace Kestrane.Server;

/// <summary>
/// Keeps what prizes bring besides currencies: tickets, packs, characters. Every class that implements it is found, and told of
/// each item.
/// </summary>
internal interface IItemReceiver
{
    void Receive(PlayerSession player, CatalogItem item);
}
