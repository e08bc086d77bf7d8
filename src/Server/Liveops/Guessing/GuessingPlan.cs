using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A game of guesses as people write it.</summary>
/// <param name="Type">Which of the game's scenes plays it.</param>
/// <param name="Worth">Of a ticket that nobody could play, in coin values.</param>
/// <param name="Grand">Comes with the last prize.</param>
internal sealed record GuessingPlan(string Type, uint Worth, Dictionary<string, uint> Grand, List<GuessingPlan.Step> Levels)
{
    private const string HATS = "guessing";
    private const int HATS_ON_THE_TABLE = 3, SIDES_OF_A_COIN = 2;

    /// <summary>As the game gets it.</summary>
    public GuessingConfiguration Describe(string id) => new()
    {
        id = id,
        grand_prize_bundle_v2 = Bundle(Grand),
        grand_prize_backup_bundle_v2 = Bundle(Grand),
        vcmultipliers_id = Prizes.BY_LEVEL,
        levels = [.. Levels.Select(Describe)],
    };

    /// <summary>What comes of the next guess. A coin isn't called again: it is turned over.</summary>
    public Choice Draw(int level, bool isRetry, Random luck)
    {
        Step step = Levels[level];
        bool isWin = (isRetry && Type != HATS) || luck.NextDouble() < step.Chance;
        return isWin ? Win(step, step.Chance) : Loss(1d - step.Chance);
    }

    /// <summary>Under the hats sits one winner; either side of a coin can win.</summary>
    private Level Describe(Step step) => new()
    {
        retry_with_vc = step.Again,
        retry_with_ad = step.ByPostcard,
        milestone = step.ExtraHat ? Level.EXTRA_CUP : "",
        choices = Type == HATS
            ? DescribeHats(step, step.ExtraHat ? HATS_ON_THE_TABLE + 1 : HATS_ON_THE_TABLE)
            : [.. Enumerable.Repeat(Win(step, step.Chance), SIDES_OF_A_COIN)],
    };

    private static List<Choice> DescribeHats(Step step, int count) =>
        [Win(step, step.Chance), .. Enumerable.Repeat(Loss((1d - step.Chance) / (count - 1)), count - 1)];

    private static Choice Win(Step step, double chance) => new()
    {
        choice_type = Choice.WIN,
        prize_bundle = Bundle(step.Gives),
        backup_prize_bundle = Bundle(step.Gives),
        possibility = chance,
    };

    private static Choice Loss(double chance) => new() { choice_type = Choice.LOSS, possibility = chance };

    private static PrizeBundle Bundle(Dictionary<string, uint> gives) => new() { bundle_id = "", virtual_currencies = gives };

    /// <param name="Gives">Coins in coin values of the player's level.</param>
    /// <param name="Again">What another guess costs after a wrong one.</param>
    /// <param name="ByPostcard">A look at a neighbour's postcard does, too.</param>
    /// <param name="ExtraHat">There is one more of them, and no dove in it.</param>
    internal sealed record Step(
        Dictionary<string, uint> Gives, double Chance, Dictionary<string, long> Again, bool ByPostcard = false, bool ExtraHat = false)
    {
        /// <summary>Where a wrong guess can't be made good, it takes nothing.</summary>
        public bool HasRetry => Again.Count > 0 || ByPostcard;
    }
}
