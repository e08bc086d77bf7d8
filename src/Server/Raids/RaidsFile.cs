namespace Kestrane.Server;

/// <summary>What raids bring. Coins are counted in coin values of the player's level, for a bet of 1.</summary>
/// <param name="FromLevel">Raids lie on pillars from this level on.</param>
/// <param name="Pillars">How many of forty hold which raid.</param>
/// <param name="MostBoxes">The most boxes of a steal before it ends.</param>
/// <param name="LevelsAway">How many levels an opponent may be away from the raider.</param>
/// <param name="PlayersOneIn">When other players are near, one raid in this many goes to them.</param>
/// <param name="DaysPerShield">Every so many days a neighbour has a shield; the first blow uses it up. 0 for never.</param>
internal sealed record RaidsFile(
    int FromLevel, Dictionary<string, double> Pillars, int Hit, int Blocked, int Minimum, int Box, int MostBoxes, int Potential,
    int JackpotOneIn, int LevelsAway, int PlayersOneIn, int DaysPerShield);
