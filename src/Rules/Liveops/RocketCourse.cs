using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// What a rocket is worth in each second of its flight, and how long it holds. Game and server count with it, each on its own, and come
/// to the same prizes.
/// </summary>
/// <param name="MaxPrizes">The prizes of one rocket in the second <paramref name="MaxTimeSeconds"/>, by currency.</param>
/// <param name="MaxAltitude">The altitude in that second, in metres.</param>
/// <param name="BestCashoutAltitude">Leaving the rocket at this altitude or above gives the most points.</param>
/// <param name="Ratio">Prizes and altitude grow by it with each second.</param>
public sealed record RocketCourse(
    IReadOnlyDictionary<string, long> MaxPrizes, int MaxTimeSeconds, double MaxAltitude, double BestCashoutAltitude, double Ratio)
{
    /// <summary>In seconds. Every rocket flies at least this long, so that there is a prize to take after the start.</summary>
    public const int SHORTEST = 3;

    /// <summary>In seconds.</summary>
    public const int LONGEST = 40;

    private const string LOST = "rocket_no_cashout", TAKEN = "rocket_cashout", TAKEN_HIGH = "rocket_best_cashout";

    /// <summary>
    /// Draws the last second of a flight. Each further second is as unlikely as it is valuable, so careful and daring players win the same in
    /// the long run.
    /// </summary>
    /// <param name="luck">A random number from 0 up to 1.</param>
    public int DrawLastSecond(double luck) => (int)Math.Min(LONGEST, SHORTEST + Math.Floor(-Math.Log(1.0 - luck) / Math.Log(Ratio)));

    public double AltitudeAt(int second) => FactorAt(second) * MaxAltitude;

    /// <summary>The prizes of one rocket.</summary>
    /// <param name="scale">Lets an amount of a currency grow with the player's level.</param>
    public Dictionary<string, long> PrizesAt(int second, Func<string, long, long> scale) =>
        MaxPrizes.ToDictionary(prize => prize.Key, prize => scale(prize.Key, (long)(FactorAt(second) * prize.Value)));

    /// <summary>The prizes for all rockets of the bet.</summary>
    public static Dictionary<string, long> Multiply(IReadOnlyDictionary<string, long> prizes, int bet) =>
        prizes.ToDictionary(prize => prize.Key, prize => Amounts.Round(Amounts.Times(prize.Value, bet)));

    /// <summary>The points that a flight adds to the event's bar; none once the bar is full.</summary>
    /// <param name="altitude">Where the player left the rocket; null when it burst first.</param>
    public int CountPoints(MissionHandler bar, double? altitude, int bet) => bar.Total >= bar.CurrentMission.goal
        ? 0
        : bar.GetRewardScore(altitude == null ? LOST : altitude < BestCashoutAltitude ? TAKEN : TAKEN_HIGH) * bet;

    private double FactorAt(int second) => Math.Pow(Ratio, second - MaxTimeSeconds);
}
