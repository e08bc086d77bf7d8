namespace Kestrane.Server;

/// <param name="Availability">How often a player can have it; 0 for as often as she likes.</param>
/// <param name="Usages_Before_Cooldown">After so many it rests for "cooldown" seconds; 0 for never.</param>
internal sealed record Limits(int Availability = 0, int Usages_Before_Cooldown = 0, int Cooldown = 0);
