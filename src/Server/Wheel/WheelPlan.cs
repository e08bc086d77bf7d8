namespace Kestrane.Server;

/// <summary>A wheel as the content describes it.</summary>
/// <param name="Type">The game's view that shows the wheel.</param>
/// <param name="MultipliersId">The table that scales the prizes with the player's level.</param>
/// <param name="Images">The wheel's pictures, where they aren't the game's own.</param>
internal sealed record WheelPlan(
    string Title, string Type, List<WheelPlan.Slice> Slices, string MultipliersId = Prizes.BY_LEVEL, List<Dictionary<string, string>>? Images = null)
{
    /// <param name="Gives">Before the multipliers: by default, coins count in coin values of the player's level.</param>
    /// <param name="Item">The catalog's, if one comes with them.</param>
    /// <param name="Backup">For players who can't be given all of it now.</param>
    internal sealed record Slice(Dictionary<string, uint> Gives, double Chance, string Item = "", Dictionary<string, uint>? Backup = null);
}
