namespace Kestrane.Server;

/// <summary>A made-up islander: the file "neighbours" holds all of them.</summary>
/// <param name="Avatar">Name of the picture: the animal, and after a stroke what it wears.</param>
/// <param name="Buildings">How many buildings stand on the present island, the first ones of its store.</param>
/// <param name="Bank">Coins, counted in coin values of the level.</param>
public sealed record Neighbour(string Id, string Name, string Avatar, int Level, int Buildings, long Bank)
{
    /// <summary>The id of its character, if there is one.</summary>
    internal string Animal => Avatar.Split('/')[0];

    /// <summary>A player's namesake gives way: news about oneself would be a riddle.</summary>
    internal string NameFor(PlayerSession player) =>
        Name.Equals(player.DisplayName.Trim(), StringComparison.OrdinalIgnoreCase) ? $"Little {Name}" : Name;
}
