using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed partial class GuessingGameManager
{
    private const string TABLE = "guessing", HATS = "guessing";

    /// <summary>The reports that exist only for the game with hats, not for the coin.</summary>
    private static readonly string[] onlyOfHats = ["guessing_game_granted", "guessing_game_started", "quit_confirmed_clicked"];

    /// <summary>Adds the player's progress, once there is a match.</summary>
    private void Report(string name, params IEnumerable<(string Key, object? Value)> details) => Report(name, game?.CurrentBank ?? [], details);

    private void Report(string name, Choice outcome)
    {
        (string? kind, object? prize) = Describe(game!.FindPrize(outcome)).FirstOrDefault();
        object? amount = prize is IReadOnlyDictionary<string, object?> entry ? entry.GetValueOrDefault("text") : prize as long?;
        Report(name, game.NextBank, [("result", outcome.choice_type), ("reward_type", kind), ("reward_amount", amount)]);
    }

    private void Report(string name, IReadOnlyList<CatalogItem> bank, IEnumerable<(string Key, object? Value)> details)
    {
        if (gameType == HATS || !onlyOfHats.Contains(name))
            Send(TABLE, name, [.. details, .. DescribeMatch(bank)]);
    }

    private IEnumerable<(string, object?)> DescribeMatch(IReadOnlyList<CatalogItem> bank)
    {
        if (game is not { Config.levels.Count: > 0 } match)
            yield break;

        yield return ("is_vip", match.Config.is_vip ? "True" : "False");
        yield return ("mission", match.CurrentLevelIndex);
        yield return ("milestone", match.CurrentLevel.milestone);
        yield return ("version", match.Config.id);
        yield return ("gems_cost", match.CurrentLevel.retry_with_vc.GetValueOrDefault(Currencies.GEMS));
        foreach (var amounts in bank.SelectMany(prize => prize.GetVcsPrizes(Table, Player.GetLevel(), 1)).GroupBy(prize => prize.Key))
            yield return ($"bank_{amounts.Key}", amounts.Sum(amount => amount.Value));
    }
}
