using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The server's rules for the value of a player's statistics in a ranking.</summary>
public abstract partial class TournamentManager
{
    private const string CHANGED_STEPS = "st_changed";

    /// <param name="rankerRules">The rules, each with a "statistics_name" and the "scores" of its ranges. A range that ends at -1 has no end.</param>
    /// <returns>An object with the statistic and its "rank"; empty when no rule fits.</returns>
    public static string GetRankScore(long playerScore, IReadOnlyList<Dictionary<string, object?>> rankerRules, string statisticsName)
    {
        Dictionary<string, string> result = [];
        Dictionary<string, object?>? rule = rankerRules.FirstOrDefault(known => Write(known.GetValueOrDefault("statistics_name")) == statisticsName);
        Dictionary<string, object?>? range = (rule?.GetValueOrDefault("scores") as IEnumerable<object?>)?.OfType<Dictionary<string, object?>>()
            .FirstOrDefault(entry => entry.ContainsKey("start_value") && entry.ContainsKey("end_value")
                && playerScore >= Read(entry["start_value"]) && (Read(entry["end_value"]) is var end && (end == -1 || playerScore <= end)));
        if (range?.TryGetValue("score", out object? rank) == true)
            (result[statisticsName == CHANGED_STEPS ? "st" : "ltv"], result["rank"]) = (Write(playerScore), Write(rank));
        return Json.Write(result);

        static int Read(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
        static string Write(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }
}
