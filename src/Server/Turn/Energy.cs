using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>A player's steps: turns take them, time brings them back.</summary>
public sealed class Energy(Economy economy, TimeProvider clock) : ILoginStep
{
    private const string ANCHOR = "energy";

    private readonly EnergyClock rules = economy.Energy;

    /// <summary>Seconds on the player's energy clock; 0 while the steps are full.</summary>
    [Procedure("GetEnergyTimer")]
    public int Elapsed(PlayerSession player) => Elapsed(player, player.Balances[Currencies.STEPS]);

    /// <summary>The steps, with those that time has brought and the game may have counted already.</summary>
    public long Available(PlayerSession player)
    {
        long balance = player.Balances[Currencies.STEPS];
        return balance + rules.Due(Elapsed(player, balance), balance);
    }

    /// <summary>The energy clock of a player who comes back with full steps starts at the login.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (player.Balances[Currencies.STEPS] >= rules.Cap)
            player.Write(ANCHOR, clock.GetUtcNow());
    }

    /// <summary>
    /// Adds the steps that the game has counted for the time that has passed. Returns the amount if it was fewer, and null otherwise.
    /// </summary>
    [Procedure("GrantRegeneratedEnergy")]
    public long? Grant(PlayerSession player, GrantRequest request)
    {
        long granted = Grant(player, request.Amount);
        return granted < request.Amount ? granted : null;
    }

    /// <summary>Gives back steps that time has brought, and never more than that.</summary>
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

    /// <summary>Takes the steps of a turn, at most what the player has, and says how many.</summary>
    /// <param name="secondsSinceStart">How long ago the game has taken the steps; its energy clock runs since then.</param>
    public int Spend(PlayerSession player, int steps, int secondsSinceStart = 0)
    {
        // The game counts returned steps at once and reports them a moment later, perhaps after this turn.
        long before = player.Balances[Currencies.STEPS];
        if (before < steps)
            before += Grant(player, long.MaxValue);

        int spent = (int)Math.Clamp(before, 0, steps);
        long after = player.Balances.Take(Currencies.STEPS, spent);

        DateTimeOffset anchor = ReadAnchor(player);
        DateTimeOffset moved = rules.AfterTurn(anchor, clock.GetUtcNow(), secondsSinceStart, before, after);
        if (moved != anchor)
            player.Write(ANCHOR, moved);
        return spent;
    }

    private int Elapsed(PlayerSession player, long balance) => rules.Elapsed(ReadAnchor(player), clock.GetUtcNow(), balance);

    /// <summary>
    /// An anchor in the future means that the machine's clock was set back since. It starts again, or the player would wait too long.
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
