namespace Kestrane.Tolvik;

/// <summary>A booster of the player, as the server keeps it.</summary>
/// <typeparam name="T">The values of the booster's kind.</typeparam>
public sealed record GameBoosterData<T>(string? BoosterName, string? BoosterType, int Priority, T CustomData) where T : BoosterData;
