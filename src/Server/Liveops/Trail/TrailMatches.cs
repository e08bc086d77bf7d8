using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Turns the wheel for those who are on the river, and pays what their moves bring. The game credits the same on its own.</summary>
internal sealed class TrailMatches(LotusTrail trail, Economy economy, EventPrizes eventPrizes, Prizes prizes, Actions actions) : IMinigameHost
{
    private const string TICKET = "trail_event", TYPE = "Trail", BETS = "trail_bet_per_level";
    private const long SPIN = 1, QUIT = 2;

    /// <summary>It takes the place of an older one.</summary>
    public string? Open(PlayerSession player, string ticket) => ticket == TICKET ? Begin(player) : null;

    public string? Reopen(PlayerSession player, string match, string type) =>
        type == TYPE && trail.Find(player)?.Progress.Match == match ? Begin(player) : null;

    public object? Join(PlayerSession player, string match) =>
        Find(player, match) is (_, { Location: var location }) ? new { current_location = location } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => Find(player, match) is not { } found ? null : request.Operation switch
    {
        SPIN => new MatchReply(SPIN, new { steps = Spin(player, found.Run, found.Progress, ReadBet(player, request.Data)) }),
        QUIT => new MatchReply(QUIT, new { }),
        _ => throw Refusal.Invalid("The trail knows no such move"),
    };

    private (EventRun Run, LotusTrail.Progress Progress)? Find(PlayerSession player, string match) =>
        trail.Find(player) is { } found && found.Progress.Match == match ? found : null;

    private string? Begin(PlayerSession player)
    {
        if (trail.Find(player) is not (var run, var progress))
            return null;

        string match = $"trail-{Guid.NewGuid():N}";
        trail.Save(player, run, progress with { Match = match });
        return match;
    }

    private int ReadBet(PlayerSession player, JsonObject data) =>
        data["bet"] is JsonValue value && value.TryGetValue(out int bet) && bet > 0 && economy.BetOnTable(player.Level, bet, BETS) == bet
            ? bet : throw Refusal.Invalid("There is no such bet");

    private int Spin(PlayerSession player, EventRun run, LotusTrail.Progress progress, int bet)
    {
        TrailPhase phase = trail.PhaseOf(progress);
        int steps = phase.Slices[Random.Shared.Next(phase.Slices.Count)];
        List<TrailPrize> stops = phase.Trail.GetTrailStops(progress.Location, steps * bet, ignorePathPrizes: false);
        if (stops.Count == 0)
            throw Refusal.Invalid("The trail ends here");

        actions.Take(player, trail.Currency, bet);

        // At the very end no more spins are given, whatever has been passed on the way there.
        trail.Save(player, run, progress with { Location = stops[^1].location });
        PrizeBundle[] won = [.. stops.Select(eventPrizes.For(player).GetValidPrizeBundle)];
        foreach ((TrailPrize stop, PrizeBundle prize) in stops.Zip(won))
        {
            if (stop.type == TrailPrize.BUNDLE_PRIZE)
                Pay(player, prize, bet);
            else if (!prize.IsEmpty())
                eventPrizes.Pay(player, prize, trail.Multipliers);
        }

        return steps;
    }

    private void Pay(PlayerSession player, PrizeBundle prize, int bet)
    {
        foreach ((string code, uint amount) in prize.virtual_currencies ?? [])
            actions.Give(player, code, Amounts.Times(PrizeScaling.Scale(prizes.Multipliers, trail.Multipliers, player.Level, code, amount), bet));
    }
}
