namespace Kestrane.Tolvik;

/// <summary>A booster of the player, as the server keeps it.</summary>
/// <typeparam name="T">What there is to know of its kind.</typeparam>
public sealed record GameBoosterData<T>(string? BoosterName, string? BoosterType, int Priority, T CustomData) where T : BoosterData;
