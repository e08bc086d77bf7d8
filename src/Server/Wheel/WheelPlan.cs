namespace Kestrane.Server;

/// <summary>A wheel as people write it.</summary>
/// <param name="Type">Which of the game's views shows it.</param>
internal sealed record WheelPlan(string Title, string Type, List<WheelPlan.Slice> Slices)
{
    /// <param name="Gives">Coins in coin values of the player's level.</param>
    internal sealed record Slice(Dictionary<string, uint> Gives, double Chance);
}
