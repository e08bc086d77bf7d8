/*
 * Plays a visit to the trail: a spin draws a slice of the phase's wheel, moves the player by that
 * number times the bet, and pays the prize of each stop. The location is kept in the progress that
 * LotusTrail saves, and LotusTrail also starts the next phase when it describes the event again.
 */
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Turns the wheel for players on the trail, and pays the prizes of their moves.</summary>
internal sealed class TrailMatches(LotusTrail trail, Economy economy, EventPrizes prizes, Actions actions)
    : SceneMatches<LotusTrail.Progress>(trail, economy, "trail_event")
{
    private const string BETS = "trail_bet_per_level";
    private const long SPIN = 1, QUIT = 2;

    private readonly LotusTrail trail = trail;

    protected override object Describe(PlayerSession player, EventRun run, LotusTrail.Progress progress) =>
        new { current_location = progress.Location };

    protected override MatchReply Play(PlayerSession player, EventRun run, LotusTrail.Progress progress, MatchRequest request) =>
        request.Operation switch
        {
            SPIN => new MatchReply(SPIN, new { steps = Spin(player, run, progress, ReadBet(player, request, BETS)) }),
            QUIT => new MatchReply(QUIT, new { }),
            _ => throw Refusal.Invalid("The trail has no such operation"),
        };

    private int Spin(PlayerSession player, EventRun run, LotusTrail.Progress progress, int bet)
    {
        TrailPhase phase = trail.PhaseOf(progress);
        int steps = phase.Slices[player.Luck("trail").Next(phase.Slices.Count)];
        // A slice of 3 with a bet of 2 asks for a move of 6 steps.
        List<TrailPrize> stops = phase.Trail.GetTrailStops(progress.Location, steps * bet, ignorePathPrizes: false);
        if (stops.Count == 0)
            throw Refusal.Invalid("The trail ends here");

        // Comes after the check for stops, so a spin refused at the trail's end costs nothing.
        actions.Take(player, trail.Currency, bet);

        // At the trail's end, milestones bring no more spins, even those that were passed in this move.
        trail.Save(player, run, progress with { Location = stops[^1].location });
        // The array settles the bundles of all stops before the first is paid. The bet multiplies
        // only bundle prizes.
        PrizeBundle[] won = [.. stops.Select(prizes.For(player).GetValidPrizeBundle)];
        foreach ((TrailPrize stop, PrizeBundle prize) in stops.Zip(won))
            prizes.Pay(player, prize, trail.Multipliers, stop.type == TrailPrize.BUNDLE_PRIZE ? bet : 1);

        // The slice as drawn, without the bet.
        return steps;
    }
}
