using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Counts a player's energy: turns take it, and it regenerates with time.</summary>
public sealed class Energy(Economy economy, TimeProvider clock) : ILoginStep
{
    private const string ANCHOR = "energy";

    /// <summary>No turn takes longer. A changed game could name the hours in which its player was full, and get all steps back at once.</summary>
    private const int LONGEST_TURN_SECONDS = 600;

    private readonly EnergyClock rules = economy.Energy;

    /// <summary>Returns the seconds since the last regeneration; 0 while the energy is full.</summary>
    [Procedure("GetEnergyTimer")]
    public int Elapsed(PlayerSession player) => Elapsed(player, player.Balances[Currencies.STEPS]);

    /// <summary>Returns the player's energy, including what has regenerated but the game hasn't reported yet.</summary>
    public long Available(PlayerSession player)
    {
        long balance = player.Balances[Currencies.STEPS];
        return balance + rules.Due(Elapsed(player, balance), balance);
    }

    /// <summary>Starts the clock at the login of a player with full energy.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (player.Balances[Currencies.STEPS] >= rules.Cap)
            player.Write(ANCHOR, clock.GetUtcNow());
    }

    /// <summary>Adds regenerated energy that the game has counted. Returns the amount if the server has added less, and otherwise null.</summary>
    [Procedure("GrantRegeneratedEnergy")]
    public long? Grant(PlayerSession player, GrantRequest request)
    {
        long granted = Grant(player, request.Amount);
        return granted < request.Amount ? granted : null;
    }

    /// <summary>Adds regenerated energy, at most the amount that the time allows.</summary>
    public long Grant(PlayerSession player, long asked)
    {
        long granted = rules.Allowed(asked, Elapsed(player), player.Balances[Currencies.STEPS]);
        if (granted > 0)
        {
            long balance = player.Balances.Add(Currencies.STEPS, granted);
            player.Write(ANCHOR, rules.AfterGrant(ReadAnchor(player), clock.GetUtcNow(), granted, balance));
        }
        return granted;
    }

    /// <summary>
    /// Lets a login pay its prizes. Energy among them would leave no room below the cap for what has regenerated until then, so that comes first.
    /// Without such a prize, the game asks for it, and shows it.
    /// </summary>
    public void GrantBelow(PlayerSession player, Action payPrizes)
    {
        long before = player.Balances[Currencies.STEPS], due = Available(player) - before;
        DateTimeOffset anchor = ReadAnchor(player);
        payPrizes();
        if (player.Balances[Currencies.STEPS] > before)
            player.Write(ANCHOR, rules.AfterGrant(anchor, clock.GetUtcNow(), due, player.Balances.Add(Currencies.STEPS, due)));
    }

    /// <summary>Takes a turn's energy, at most what the player has, and returns the amount.</summary>
    /// <param name="secondsSinceStart">How long ago the game has taken the energy. Its clock for the regeneration has started then.</param>
    public int Spend(PlayerSession player, int steps, int secondsSinceStart = 0)
    {
        // The game adds regenerated energy at once and reports it a moment later, perhaps after this turn.
        long before = player.Balances[Currencies.STEPS];
        if (before < steps)
            before += Grant(player, long.MaxValue);

        int spent = (int)Math.Clamp(before, 0, steps);
        long after = player.Balances.Take(Currencies.STEPS, spent);

        DateTimeOffset anchor = ReadAnchor(player);
        DateTimeOffset moved = rules.AfterTurn(anchor, clock.GetUtcNow(), Math.Min(secondsSinceStart, LONGEST_TURN_SECONDS), before, after);
        if (moved != anchor)
            player.Write(ANCHOR, moved);
        return spent;
    }

    private int Elapsed(PlayerSession player, long balance) => rules.Elapsed(ReadAnchor(player), clock.GetUtcNow(), balance);

    /// <summary>
    /// Returns the start of the regeneration. One in the future was stored before the machine's clock was set back. It is replaced by the
    /// present time, because the player would wait too long.
    /// </summary>
    private DateTimeOffset ReadAnchor(PlayerSession player)
    {
        DateTimeOffset anchor = player.Read<DateTimeOffset>(ANCHOR), now = clock.GetUtcNow();
        if (anchor <= now.AddSeconds(EnergyClock.TOLERANCE_SECONDS))
            return anchor;

        player.Write(ANCHOR, now);
        return now;
    }

    public sealed record GrantRequest(long Amount);
}
