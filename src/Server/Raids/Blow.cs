namespace Kestrane.Server;

/// <summary>A raid against a player.</summary>
/// <param name="Coins">The coins that a steal has taken.</param>
/// <param name="Building">The building that an attack has broken; null if a shield has blocked it.</param>
internal sealed record Blow(string Raid, DateTimeOffset At, string Raider, bool IsByPlayer, long Coins = 0, string? Building = null);
