using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Turns the wheel for those who build, and pays what their houses bring. The game credits the same on its own.</summary>
internal sealed class PartnersMatches(BarnRaising barns, Economy economy, EventPrizes prizes, Actions actions, Notifications notifications) : IMinigameHost
{
    private const string TICKET = "partners_event", TYPE = "Partners", BETS = "partners_bet_per_level";
    private const long SPIN = 1, SEE = 2, QUIT = 3;
    private const int SCORE_UPDATED = 6;

    /// <summary>It takes the place of an older one.</summary>
    public string? Open(PlayerSession player, string ticket) => ticket == TICKET ? Begin(player) : null;

    public string? Reopen(PlayerSession player, string match, string type) =>
        type == TYPE && barns.Find(player)?.Progress.Match == match ? Begin(player) : null;

    public object? Join(PlayerSession player, string match) =>
        Find(player, match) is (var run, var progress) ? new { partnership_scores = barns.Describe(player, run, progress) } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => Find(player, match) is not { } found ? null : request.Operation switch
    {
        SPIN => new MatchReply(SPIN, Spin(player, found.Run, found.Progress, FindPartner(found.Progress, request.Data), ReadBet(player, request.Data))),
        SEE => new MatchReply(SEE, See(player, found.Run, found.Progress, FindPartner(found.Progress, request.Data), ReadNumber(request.Data, "partnerScore"))),
        QUIT => new MatchReply(QUIT, new { }),
        _ => throw Refusal.Invalid("Builders know no such move"),
    };

    private (EventRun Run, BarnRaising.Progress Progress)? Find(PlayerSession player, string match) =>
        barns.Find(player) is { } found && found.Progress.Match == match ? found : null;

    private string? Begin(PlayerSession player)
    {
        if (barns.Find(player) is not (var run, var progress))
            return null;

        string match = $"partners-{Guid.NewGuid():N}";
        barns.Save(player, run, progress with { Match = match });
        return match;
    }

    private static Partner FindPartner(BarnRaising.Progress progress, JsonObject data) =>
        data["partnerUserId"] is JsonValue value && value.TryGetValue(out string? id) && progress.Find(id) is { } partner
            ? partner : throw Refusal.NotFound("They build no house together");

    private int ReadBet(PlayerSession player, JsonObject data) =>
        ReadNumber(data, "bet") is > 0 and var bet && economy.BetOnTable(player.Level, bet, BETS) == bet ? bet : throw Refusal.Invalid("There is no such bet");

    private static int ReadNumber(JsonObject data, string name) =>
        data[name] is JsonValue value && value.TryGetValue(out int number) ? number : throw Refusal.Invalid($"\"{name}\" is missing");

    private object Spin(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int bet)
    {
        if (barns.House.Trail.IsCompleted(partner.Location))
            throw Refusal.Invalid("The house is built");

        actions.Take(player, barns.Currency, bet);
        int points = barns.House.Slices[Random.Shared.Next(barns.House.Slices.Count)];
        Partner after = Build(player, run, progress, partner, points * bet, moved => partner with { Score = partner.Score + moved });
        if (player.Players.Find(partner.Id) is { } other)
            notifications.Send(other, SCORE_UPDATED, new { liveopsId = barns.Id, partnerUserId = player.Id, currentPartnerScore = after.Score }, sender: player);
        return new { pointsWon = points, currentPartnerScore = Math.Max(partner.Seen, barns.ScoreOf(player, run, partner)) };
    }

    /// <summary>What the other one has done counts for the player when she sees it, and brings her the same prizes.</summary>
    private object See(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int score)
    {
        int current = Math.Max(partner.Seen, barns.ScoreOf(player, run, partner)), more = Math.Min(score, current) - partner.Seen;
        if (more > 0 && !barns.House.Trail.IsCompleted(partner.Location))
            Build(player, run, progress, partner, more, moved => partner with { Seen = partner.Seen + moved });
        return new { currentPartnerScore = current };
    }

    /// <summary>The last house completes the event, and brings its grand prize once.</summary>
    private Partner Build(PlayerSession player, EventRun run, BarnRaising.Progress progress, Partner partner, int steps, Func<int, Partner> move)
    {
        List<TrailPrize> stops = barns.House.Trail.GetTrailStops(partner.Location, steps, ignorePathPrizes: true);
        Partner after = move(stops[^1].location - partner.Location);
        BarnRaising.Progress next = progress.With(after);
        barns.Save(player, run, next);

        PrizeBundle[] won = [.. stops.Select(prizes.For(player).GetValidPrizeBundle).Where(prize => !prize.IsEmpty())];
        foreach (PrizeBundle prize in won)
            prizes.Pay(player, prize, barns.Multipliers);
        if (barns.IsComplete(next))
        {
            var grand = new PrizeSet { prize_bundle = barns.GrandPrize.grand_prize_bundle, backup_prize_bundle = barns.GrandPrize.backup_grand_prize_bundle };
            prizes.Pay(player, grand, barns.Multipliers);
        }

        return after;
    }
}
