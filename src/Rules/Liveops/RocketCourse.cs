using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// Calculates the prizes of a rocket in each second of its flight, and the second in which it bursts. Game and server both use it, so that
/// they pay the same prizes.
/// </summary>
/// <param name="MaxPrizes">The prizes of one rocket in the second <paramref name="MaxTimeSeconds"/>, by currency.</param>
/// <param name="MaxAltitude">The altitude in that second, in metres.</param>
/// <param name="BestCashoutAltitude">Leaving the rocket at this altitude or above gives the most points.</param>
/// <param name="Ratio">The factor by which prizes and altitude grow each second.</param>
public sealed record RocketCourse(
    IReadOnlyDictionary<string, long> MaxPrizes, int MaxTimeSeconds, double MaxAltitude, double BestCashoutAltitude, double Ratio)
{
    /// <summary>The shortest flight in seconds. It gives each player the time to take a prize.</summary>
    public const int SHORTEST = 3;

    /// <summary>The longest flight in seconds.</summary>
    public const int LONGEST = 40;

    private const string LOST = "rocket_no_cashout", TAKEN = "rocket_cashout", TAKEN_HIGH = "rocket_best_cashout";

    /// <summary>
    /// Draws the last second of a flight. The probability of each further second falls as its prize grows, so careful and daring players win
    /// the same on average.
    /// </summary>
    /// <param name="luck">A random number from 0 to 1, without 1.</param>
    public int DrawLastSecond(double luck) => (int)Math.Min(LONGEST, SHORTEST + Math.Floor(-Math.Log(1.0 - luck) / Math.Log(Ratio)));

    public double AltitudeAt(int second) => FactorAt(second) * MaxAltitude;

    /// <summary>Returns the prizes of one rocket.</summary>
    /// <param name="scale">Scales an amount of a currency with the player's level.</param>
    public Dictionary<string, long> PrizesAt(int second, Func<string, long, long> scale) =>
        MaxPrizes.ToDictionary(prize => prize.Key, prize => scale(prize.Key, (long)(FactorAt(second) * prize.Value)));

    /// <summary>Returns the prizes for all rockets of the bet.</summary>
    public static Dictionary<string, long> Multiply(IReadOnlyDictionary<string, long> prizes, int bet) =>
        prizes.ToDictionary(prize => prize.Key, prize => Amounts.Round(Amounts.Times(prize.Value, bet)));

    /// <summary>Returns the points that a flight adds to the event's bar; 0 when the bar is full.</summary>
    /// <param name="altitude">The altitude at which the player left the rocket; null if it burst before.</param>
    public int CountPoints(MissionHandler bar, double? altitude, int bet) => bar.AreAllMissionsCompleted()
        ? 0
        : bar.GetRewardScore(altitude == null ? LOST : altitude < BestCashoutAltitude ? TAKEN : TAKEN_HIGH) * bet;

    private double FactorAt(int second) => Math.Pow(Ratio, second - MaxTimeSeconds);
}
