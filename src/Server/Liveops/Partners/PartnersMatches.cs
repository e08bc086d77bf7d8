/*
 * Plays the wheel of the barn raising. A spin costs the bet and adds to the player's own score in
 * a house, while the operation SEE adds points that the partner has earned meanwhile. Both go
 * through Build, which moves the house along its trail, saves the progress and pays the prizes on
 * the way. Build doesn't check whether the house is finished, so its callers must do so first.
 */
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Turns the wheel for players of the barn raising, and pays the prizes of their houses.</summary>
internal sealed class PartnersMatches(BarnRaising barns, Economy economy, EventPrizes prizes, Actions actions, Notifications notifications)
    : SceneMatches<BarnRaising.Progress>(barns, economy, "partners_event")
{
    private const string BETS = "partners_bet_per_level";
    private const long SPIN = 1, SEE = 2, QUIT = 3;

    private readonly BarnRaising barns = barns;

    protected override object Describe(PlayerSession player, EventRun run, BarnRaising.Progress progress) =>
        new { partnership_scores = barns.Describe(player, run, progress) };

    protected override MatchReply Play(PlayerSession player, EventRun run, BarnRaising.Progress progress, MatchRequest request) =>
        request.Operation switch
        {
            SPIN => new MatchReply(SPIN, Spin(player, run, progress, FindPartner(progress, request), ReadBet(player, request, BETS))),
            SEE => new MatchReply(SEE, See(player, run, progress, FindPartner(progress, request), request.Read<int>("partnerScore"))),
            QUIT => new MatchReply(QUIT, new { }),
            _ => throw Refusal.Invalid("The barn raising has no such operation"),
        };

    private static Partner FindPartner(BarnRaising.Progress progress, MatchRequest request) =>
        progress.Find(request.Read<string>("partnerUserId")) ?? throw Refusal.NotFound("The player doesn't build a house with this partner");

    private object Spin(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int bet)
    {
        if (barns.House.Trail.IsCompleted(partner.Location))
            throw Refusal.Invalid("The house is built");

        // Comes after the check, so a finished house costs no spins.
        actions.Take(player, barns.Currency, bet);
        int points = barns.House.Slices[player.Luck("partners").Next(barns.House.Slices.Count)];
        // The bet multiplies the slice: a slice of 5 at a bet of 3 asks Build for 15 steps, while
        // pointsWon in the reply stays 5.
        Partner after = Build(player, run, progress, partner, points * bet, moved => partner with { Score = partner.Score + moved });
        if (player.Players.Find(partner.Id) is { } other)
        {
            // From the friend's side the player is the partner, so the message carries the
            // player's own id and score.
            var news = new { liveopsId = barns.Id, partnerUserId = player.Id, currentPartnerScore = after.Score };
            notifications.Send(other, NotificationId.PartnershipScoreUpdated, news, sender: player);
        }

        return new { pointsWon = points, currentPartnerScore = Math.Max(partner.Seen, barns.ScoreOf(player, run, partner)) };
    }

    /// <summary>Adds the partner's points that the player sees now. They bring the player the same prizes as their own.</summary>
    private object See(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int score)
    {
        // The game's figure is capped at the partner's present points. With 30 seen and 50
        // current, a figure of 40 adds 10, one of 80 adds 20, and one of 20 adds nothing.
        int current = Math.Max(partner.Seen, barns.ScoreOf(player, run, partner)), more = Math.Min(score, current) - partner.Seen;
        if (more > 0 && !barns.House.Trail.IsCompleted(partner.Location))
            Build(player, run, progress, partner, more, moved => partner with { Seen = partner.Seen + moved });
        return new { currentPartnerScore = current };
    }

    /// <summary>Moves a house on, and pays its prizes. The last house completes the event and brings the grand prize, once.</summary>
    private Partner Build(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int steps, Func<int, Partner> move)
    {
        List<TrailPrize> stops = barns.House.Trail.GetTrailStops(partner.Location, steps, ignorePathPrizes: true);
        // The last stop sets the distance, not the steps asked for: from 40 with a last stop at
        // 55, the house moves 15. The list must hold at least one stop.
        Partner after = move(stops[^1].location - partner.Location);
        BarnRaising.Progress next = progress.With(after);
        barns.Save(player, run, next);

        PrizeBundle[] won = [.. stops.Select(prizes.For(player).GetValidPrizeBundle)];
        foreach (PrizeBundle prize in won)
            prizes.Pay(player, prize, barns.Multipliers);
        // The house was unfinished before this move, so the condition can't be met again by a
        // later one.
        if (barns.IsComplete(next))
            prizes.Pay(player, barns.GrandPrize, barns.Multipliers);

        return after;
    }
}
