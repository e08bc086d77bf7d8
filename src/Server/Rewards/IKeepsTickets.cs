namespace Kestrane.Server;

/// <summary>A feature whose items come with prizes, and wait as tickets until the game uses them. Every class that implements it is found.</summary>
internal interface IKeepsTickets
{
    /// <summary>The player's unused ones: how many of which item, by its id in the catalog.</summary>
    IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player);

    /// <summary>Under which of these ids a part of a prize is kept, if it's the feature's.</summary>
    string? FindTicket(CatalogItem part);
}
