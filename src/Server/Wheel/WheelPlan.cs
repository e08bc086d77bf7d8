namespace Kestrane.Server;

/// <summary>A wheel as the content describes it.</summary>
/// <param name="Type">The game's view that shows the wheel.</param>
/// <param name="MultipliersId">The id of the multipliers that scale the prizes with the player's level.</param>
/// <param name="Images">Pictures that replace the game's own.</param>
internal sealed record WheelPlan(
    string Title, string Type, List<WheelPlan.Slice> Slices, string MultipliersId = Prizes.BY_LEVEL, List<Dictionary<string, string>>? Images = null)
{
    /// <param name="Gives">Currencies, before the multipliers. By default, coins are given in coin values of the player's level.</param>
    /// <param name="Item">The id of a catalog item that belongs to the prize, if any.</param>
    /// <param name="Backup">The prize for players who can't get all of the other one now.</param>
    internal sealed record Slice(Dictionary<string, uint> Gives, double Chance, string Item = "", Dictionary<string, uint>? Backup = null);
}
