namespace Kestrane.Server;

/// <summary>A feature that stores items from prizes as tickets until the game uses them. Every class that implements it is found.</summary>
internal interface IKeepsTickets
{
    /// <summary>
    /// Returns the player's unused tickets: the number of each, by the id under which it is stored. The game uses those that are left over at its
    /// start if that is the item's id in the catalog.
    /// </summary>
    IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player);

    /// <summary>Returns the id under which an item is stored; null if it doesn't belong to this feature.</summary>
    string? FindTicket(CatalogItem part);
}
