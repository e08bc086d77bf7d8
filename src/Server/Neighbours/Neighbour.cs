namespace Kestrane.Server;

/// <summary>A neighbour: an invented player, listed in the file "neighbours".</summary>
/// <param name="Avatar">The name of the picture: the animal, and after a slash its clothes.</param>
/// <param name="Buildings">The number of buildings on the present island. They are the first ones of its store.</param>
/// <param name="Bank">The neighbour's coins, in coin values of the level.</param>
public sealed record Neighbour(string Id, string Name, string Avatar, int Level, int Buildings, long Bank)
{
    /// <summary>The id of the neighbour's character, if the catalog has it.</summary>
    internal string Animal => Avatar.Split('/')[0];

    /// <summary>
    /// Returns the neighbour's name for this player. A neighbour with the player's own name gets another one, so that news about the two can
    /// be told apart.
    /// </summary>
    internal string NameFor(PlayerSession player) =>
        Name.Equals(player.DisplayName.Trim(), StringComparison.OrdinalIgnoreCase) ? $"Little {Name}" : Name;
}
