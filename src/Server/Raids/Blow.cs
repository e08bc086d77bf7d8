namespace Kestrane.Server;

/// <summary>A raid that a player has suffered.</summary>
/// <param name="Coins">What a steal has taken.</param>
/// <param name="Building">What an attack has broken; none when a shield has held.</param>
internal sealed record Blow(string Raid, DateTimeOffset At, string Raider, bool IsByPlayer, long Coins = 0, string? Building = null);
