namespace Kestrane.Server;

/// <summary>A raid that a player has suffered.</summary>
/// <param name="Coins">The coins that a steal has taken.</param>
/// <param name="Building">The building that an attack has broken; none when a shield has held.</param>
internal sealed record Blow(string Raid, DateTimeOffset At, string Raider, bool IsByPlayer, long Coins = 0, string? Building = null);
