using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A guessing game as the content describes it.</summary>
/// <param name="Type">The kind of game, which has its own scene.</param>
/// <param name="Worth">The coin values that the player gets for a ticket whose game can't be played.</param>
internal sealed record GuessingPlan(string Type, uint Worth, List<GuessingPlan.Step> Levels)
{
    private const string HATS = "guessing", COIN = "flipacoin";
    private const int HATS_ON_THE_TABLE = 3, SIDES_OF_A_COIN = 2;

    /// <summary>The grand prize. It is paid together with the last level's prize.</summary>
    public Dictionary<string, uint> Grand { get; init; } = [];

    /// <summary>The grand prize if it has an item or its own backup. Replaces <see cref="Grand"/>.</summary>
    public BundleSet? GrandPrize { get; init; }

    /// <summary>The id of the multipliers that scale currencies with the player's level.</summary>
    public string Multipliers { get; init; } = Prizes.BY_LEVEL;

    /// <summary>Whether the game is played on the golden stage.</summary>
    public bool IsVip { get; init; }

    /// <summary>The stage's background, such as "#5a2fa8"; empty for the default.</summary>
    public string BackgroundColor { get; init; } = "";
    public List<Dictionary<string, object?>> Images { get; init; } = [];

    /// <summary>Whether the prize is under a hat; otherwise a coin is tossed.</summary>
    [JsonIgnore]
    public bool IsOfHats => Type == HATS;

    /// <exception cref="InvalidDataException">The game can't be played.</exception>
    public void Check()
    {
        if (Type is not (HATS or COIN))
            throw new InvalidDataException($"There is no game of the type \"{Type}\"");
        if (Levels.Exists(step => step.Chance is < 0 or > 1))
            throw new InvalidDataException("Each \"chance\" is 0 to 1");
        if (Levels.Count == 0 || Levels.Exists(step => !Describe(step, 0).choices.Exists(choice => choice.IsWin())))
            throw new InvalidDataException("There is a game without levels, or a level without a prize to win");
        if (Levels.Exists(step => Describe(step, 0).choices.Sum(choice => choice.possibility) <= 0d))
            throw new InvalidDataException("There is a level whose choices have no \"possibility\"");
        if (Levels.Exists(step => step.Again is { Count: > 0 } price && (price.GetValueOrDefault(Currencies.GEMS, -1) < 0 || price.Values.Min() < 0)))
            throw new InvalidDataException("Another guess has to cost gems, alone or beside something else");
    }

    /// <summary>The plan as the game reads it.</summary>
    public GuessingConfiguration Describe(string id)
    {
        BundleSet grand = GrandPrize ?? Bundles(Grand);
        return new()
        {
            id = id,
            grand_prize_bundle_v2 = grand.prize_bundle,
            grand_prize_backup_bundle_v2 = grand.backup_prize_bundle,
            background_color = BackgroundColor,
            is_vip = IsVip,
            images = Images,
            vcmultipliers_id = Multipliers,
            levels = [.. Levels.Select(Describe)],
        };
    }

    /// <summary>Whether the player can guess again after a wrong guess. If not, a wrong guess loses nothing.</summary>
    public bool HasRetry(int level) => Describe(Levels[level], level).CanBeGuessedAgain();

    /// <summary>The probability that the first guess on a level is right.</summary>
    public double ChanceOn(int level) => Levels[level] is { Choices: { } choices }
        ? choices.Where(choice => choice.IsWin()).Sum(choice => choice.possibility) / choices.Sum(choice => choice.possibility)
        : Levels[level].Chance;

    /// <summary>Draws the result of the next guess. A retry turns the coin over instead of throwing it again, so it always wins.</summary>
    public Choice Draw(int level, bool isRetry, Random luck)
    {
        Step step = Levels[level];
        bool isSure = isRetry && !IsOfHats;
        if (step.Choices != null)
            return luck.Draw(step.Choices.FindAll(choice => choice.IsWin() || !isSure), choice => choice.possibility);

        return isSure || luck.NextDouble() < step.Chance ? Win(step, step.Chance) : Loss(1d - step.Chance);
    }

    /// <summary>
    /// Describes a level to the game. One hat has the prize, at each level in another place. Both sides of a coin are described as wins.
    /// </summary>
    private Level Describe(Step step, int level) => new()
    {
        retry_with_vc = step.Again ?? [],
        retry_with_ad = step.ByPostcard,
        milestone = step.ExtraHat ? Level.EXTRA_CUP : "",
        choices = step.Choices
            ?? (IsOfHats ? DescribeHats(step, level) : [.. Enumerable.Repeat(Win(step, step.Chance), SIDES_OF_A_COIN)]),
    };

    private static List<Choice> DescribeHats(Step step, int level)
    {
        int frogs = step.ExtraHat ? HATS_ON_THE_TABLE : HATS_ON_THE_TABLE - 1;
        List<Choice> hats = [.. Enumerable.Repeat(Loss((1d - step.Chance) / frogs), frogs)];
        hats.Insert((level + 1) % (frogs + 1), Win(step, step.Chance));
        return hats;
    }

    private static Choice Win(Step step, double chance)
    {
        BundleSet prize = Bundles(step.Gives);
        return new()
        {
            choice_type = Choice.WIN,
            prize_bundle = prize.prize_bundle,
            backup_prize_bundle = prize.backup_prize_bundle,
            possibility = chance,
        };
    }

    private static Choice Loss(double chance) => new() { choice_type = Choice.LOSS, possibility = chance };

    private static BundleSet Bundles(Dictionary<string, uint>? gives)
    {
        var prize = new PrizeBundle { bundle_id = "", virtual_currencies = gives ?? [] };
        return new() { prize_bundle = prize, backup_prize_bundle = prize };
    }

    /// <param name="Gives">The prize: currencies, with coins in coin values of the player's level.</param>
    /// <param name="Again">The price of another guess after a wrong one.</param>
    /// <param name="ByPostcard">Whether the player can also guess again after looking at a neighbour's postcard.</param>
    /// <param name="ExtraHat">Whether there is one more hat, without a prize.</param>
    /// <param name="Choices">All choices, with their items, backups and prizes for wrong guesses. They replace <c>Gives</c> and
    /// <c>Chance</c>.</param>
    internal sealed record Step(
        Dictionary<string, uint>? Gives = null, double Chance = 0d, Dictionary<string, long>? Again = null, bool ByPostcard = false,
        bool ExtraHat = false, List<Choice>? Choices = null);
}
