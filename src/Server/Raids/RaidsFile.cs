using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>The rules and rewards of raids. Coins are given in coin values of the player's level, for a bet of 1.</summary>
/// <param name="FromLevel">The level from which pillars reveal raids.</param>
/// <param name="Pillars">The number of pillars in forty that reveal each kind of raid.</param>
/// <param name="MostBoxes">The highest number of boxes in a steal.</param>
/// <param name="LevelsAway">The greatest difference between the levels of raider and opponent.</param>
/// <param name="PlayersOneIn">If other players are near, one raid in this many is against a player.</param>
/// <param name="DaysPerShield">The number of days after which a neighbour has a new shield; the first attack uses it up. 0 for no shields.</param>
internal sealed record RaidsFile(
    int FromLevel, Dictionary<string, double> Pillars, int Hit, int Blocked, int Minimum, int Box, int MostBoxes, int Potential,
    int JackpotOneIn, int LevelsAway, int PlayersOneIn, int DaysPerShield)
{
    private const int LEAST_IN_BOX = 2, FEWEST_BOXES = 2;

    /// <summary>Returns the file itself.</summary>
    /// <exception cref="InvalidDataException">Nobody could steal, or get past the loading screen.</exception>
    public RaidsFile Checked() =>
        Pillars.Keys.FirstOrDefault(id => !OutcomeIds.IsRaid(id)) is { } unknown ? throw new InvalidDataException($"There is no raid \"{unknown}\"")
        : Box < LEAST_IN_BOX || MostBoxes < FEWEST_BOXES ? throw new InvalidDataException("A steal has at least two boxes, and each holds at least 2")
        : JackpotOneIn < 1 || PlayersOneIn < 1 ? throw new InvalidDataException("\"jackpotOneIn\" and \"playersOneIn\" are at least 1")
        : new[] { Hit, Blocked, Minimum, Potential }.Min() < 0 ? throw new InvalidDataException("No raid takes coins from the raider")
        : this;
}
