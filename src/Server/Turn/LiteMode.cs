using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Lets a player without energy play on for small prizes. The mode lasts until the player leaves it, or until the next login.</summary>
internal sealed class LiteMode(Content content, Outcomes outcomes, Economy economy, TimeProvider clock) : ILoginStep
{

    private const string DOCUMENT = "lite_mode";
    private const string LOAN = "lite_loan";

    private readonly int steps = content.Get<OutcomesFile>("outcomes").LiteSteps;

    public static bool IsOn(PlayerSession player) => player.See<bool>(DOCUMENT);

    [Procedure("EnterLiteMode")]
    public Entered EnterLiteMode(PlayerSession player)
    {
        if (!IsOn(player))
        {
            player.Write(DOCUMENT, true);
            player.Balances[Currencies.LITE_STEPS] = Lend(player);
        }
        return new Entered(player.Balances[Currencies.LITE_STEPS], outcomes.Ahead(player));
    }

    /// <summary>Takes the energy of a turn in lite mode. Returns 0 if there is none left.</summary>
    public static int Spend(PlayerSession player)
    {
        if (player.Balances[Currencies.LITE_STEPS] < 1)
            return 0;

        player.Balances.Take(Currencies.LITE_STEPS, 1);
        return 1;
    }

    [Procedure("ExitLiteMode")]
    public Left ExitLiteMode(PlayerSession player)
    {
        Leave(player);
        return new Left(outcomes.Ahead(player));
    }

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) => Leave(player);

    /// <summary>
    /// Returns the lite mode's energy for a player who can't pay the smallest bet. They get it again only after the time in which energy
    /// regenerates. A player who has left lite mode early gets the rest back.
    /// </summary>
    private long Lend(PlayerSession player)
    {
        if (player.Balances[Currencies.STEPS] >= economy.SmallestBet(player.Level))
            return 0;

        DateTimeOffset now = clock.GetUtcNow();
        if (player.Read<Loan>(LOAN) is { } last && last.Start <= now && now < last.Start.AddSeconds(economy.Energy.PeriodSeconds))
            return last.Left;

        player.Write(LOAN, new Loan(now, steps));
        return steps;
    }

    private static void Leave(PlayerSession player)
    {
        if (!IsOn(player))
            return;

        if (player.Read<Loan>(LOAN) is { } loan)
            player.Write(LOAN, loan with { Left = player.Balances[Currencies.LITE_STEPS] });
        player.Write(DOCUMENT, false);
        player.Balances[Currencies.LITE_STEPS] = 0;
    }

    internal sealed record Loan(DateTimeOffset Start, long Left);

    internal sealed record Entered(
        [property: JsonPropertyName("steps_count")] long Steps, [property: JsonPropertyName("next_items")] List<Outcome> NextItems);

    internal sealed record Left([property: JsonPropertyName("next_items")] List<Outcome> NextItems);
}
