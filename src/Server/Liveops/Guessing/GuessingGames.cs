using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Guessing games, each opened by a ticket. A player who leaves in time keeps the prizes, but a wrong guess loses them. The game asks for the
/// result of each guess, and credits the prizes itself at the end. An interrupted game is settled at the next login.
/// </summary>
internal sealed class GuessingGames(EventFrame frame, Catalog catalog, EventPrizes prizes, Actions actions, WaitingPrizes waiting)
    : IMinigameHost, IItemReceiver, IKeepsTickets, ILoginStep
{
    private const string TICKET_CLASS = "MiniGameTicket", MATCH = "guessing_match";

    private static readonly Tickets tickets = new("guessing_tickets");

    private readonly Dictionary<string, GuessingPlan> plans = Read(frame.Content, catalog);

    public IReadOnlyDictionary<string, GuessingPlan> All => plans;

    /// <summary>Returns all games of a type, by their ids.</summary>
    [Procedure("GetMiniGame")]
    public Dictionary<string, GuessingConfiguration> GetMiniGame(PlayerSession _, GamesRequest request) =>
        plans.Where(plan => plan.Value.Type == request.Type).ToDictionary(plan => plan.Key, plan => plan.Value.Describe(plan.Key));

    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (FindTicket(item) is { } id)
            tickets.Add(player, id);
    }

    public IEnumerable<KeyValuePair<string, int>> Left(PlayerSession player) => tickets.All(player).Where(ticket => plans.ContainsKey(ticket.Key));

    public string? FindTicket(CatalogItem part) => part.ItemClass == TICKET_CLASS ? part.ReadData<Ticket>().GameId : null;

    /// <summary>Starts a game. The ticket is used up by the first guess, so a player who leaves before it can come back.</summary>
    public string? Open(PlayerSession player, string ticket)
    {
        if (!plans.ContainsKey(ticket) || !tickets.Has(player, ticket))
            return null;

        if (FindOpen(player) is { } other)
            Pay(player, other);
        return Save(player, new Match(NewId(), ticket, new Ladder()));
    }

    public string? Reopen(PlayerSession player, string match, string type) =>
        Find(player, match) is { } game && game.Game == type ? Save(player, game with { Id = NewId() }) : null;

    public object? Join(PlayerSession player, string match) => Find(player, match) is { } game
        ? new { configuration = plans[game.Game].Describe(game.Game), current_level = game.Ladder.Level, retry_count = game.Ladder.Losses }
        : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => Find(player, match) is not { } game ? null
        : new MatchReply(request.Operation, (GuessingState)request.Operation switch
        {
            // The game repeats its last request if it hasn't received the answer.
            GuessingState.Quit or GuessingState.LoseItAll when game.IsClosed => Untell(player, match),
            _ when game.IsClosed => throw Refusal.Invalid("The game is over"),
            GuessingState.GetNextTurn => GoOn(player, game),
            GuessingState.RetryWithAd => TryAgain(player, game, isPaid: false),
            GuessingState.RetryWithVC => TryAgain(player, game, isPaid: true),
            GuessingState.Quit => Leave(player, game),
            GuessingState.LoseItAll => Close(player, game with { Ladder = new Ladder() }),
            _ => throw Refusal.Invalid("The game has no such operation"),
        });

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (FindOpen(player) is { } game)
            Tell(player, game.Id, Pay(player, game), plans[game.Game].Multipliers);
        while (waiting.FindLeftOver(player, this) is { } id)
        {
            tickets.Use(player, id);
            var worth = new PrizeBundle { virtual_currencies = new() { [Currencies.COINS] = plans[id].Worth } };
            prizes.Pay(player, worth, Prizes.BY_LEVEL);
            Tell(player, NewId(), [worth], Prizes.BY_LEVEL);
        }
    }

    /// <summary>Has the game show what was paid while it was closed: all amounts together, and each item on its own.</summary>
    private static void Tell(PlayerSession player, string match, List<PrizeBundle> paid, string multipliersId)
    {
        ILookup<bool, PrizeBundle> parts = paid.ToLookup(prize => string.IsNullOrEmpty(prize.bundle_id));
        foreach ((int number, PrizeBundle prize) in parts[false].Prepend(EventPrizes.Join([.. parts[true]])).Where(prize => !prize.IsEmpty()).Index())
            WaitingPrizes.Add(player, new WaitingPrize($"{match}_{number}", WaitingSources.GUESSING, player.Level, prize, multipliersId));
    }

    /// <summary>The game has shown the prizes itself, and could only report it after the login that has paid them.</summary>
    private static object Untell(PlayerSession player, string match)
    {
        for (int number = 0; WaitingPrizes.Find(player, $"{match}_{number}") is { } prize; number++)
            WaitingPrizes.Remove(player, prize.Id);
        return new { };
    }

    private Choice GoOn(PlayerSession player, Match game)
    {
        Ladder ladder = game.Ladder;
        if (ladder.Drawn is { } drawn)
        {
            // Asking again doesn't undo a wrong guess.
            if (!drawn.IsWin())
                return drawn;
            if (IsOnLastLevel(game))
                throw Refusal.Invalid("There is nothing left to guess");

            ladder = ladder.GoOn(prizes.For(player));
        }
        else if (!tickets.Use(player, game.Game))
            throw Refusal.NotNow("There is no ticket for this game");

        return Draw(player, game with { Ladder = ladder }, isRetry: false);
    }

    private Choice TryAgain(PlayerSession player, Match game, bool isPaid)
    {
        GuessingPlan.Step step = plans[game.Game].Levels[game.Ladder.Level];
        Dictionary<string, long> again = step.Again ?? [];
        if (game.Ladder.Drawn?.IsWin() != false || !(isPaid ? again.Count > 0 : step.ByPostcard))
            throw Refusal.Invalid("The player can't guess again");

        foreach ((string code, long price) in isPaid ? again : [])
            actions.Take(player, code, price);
        return Draw(player, game with { Ladder = game.Ladder.TryAgain(prizes.For(player)) }, isRetry: true);
    }

    private Choice Draw(PlayerSession player, Match game, bool isRetry)
    {
        GuessingPlan plan = plans[game.Game];
        Choice drawn = plan.Draw(game.Ladder.Level, isRetry, player.Luck("guessing"));
        bool isLost = !drawn.IsWin() && plan.HasRetry(game.Ladder.Level);
        Save(player, game with { Ladder = game.Ladder with { Drawn = drawn, IsLost = isLost } });
        return drawn;
    }

    /// <summary>Ends the game. The ticket is used up, even if the player hasn't guessed.</summary>
    private object Leave(PlayerSession player, Match game)
    {
        if (game.Ladder is { Level: 0, Losses: 0, Drawn: null })
            tickets.Use(player, game.Game);
        return Close(player, game);
    }

    private object Close(PlayerSession player, Match game)
    {
        Pay(player, game);
        return new { };
    }

    /// <summary>
    /// Settles the game, and returns its prizes. The last guess counts, whether the player has left it or the program was closed. If a wrong guess
    /// loses nothing, its prize is paid too.
    /// </summary>
    private List<PrizeBundle> Pay(PlayerSession player, Match game)
    {
        Ladder ladder = game.Ladder.IsLost ? new Ladder() : game.Ladder;
        if (ladder.Drawn?.IsWin() == true)
        {
            ladder = ladder.GoOn(prizes.For(player));
            if (IsOnLastLevel(game))
            {
                ladder.Won.Add(prizes.For(player).GetValidPrizeBundle(GrandPrize(game)));
                player.Counters.Add("win_guessing", 1);
            }
        }
        else
            ladder = ladder.TryAgain(prizes.For(player));

        foreach (PrizeBundle prize in ladder.Won)
            prizes.Pay(player, prize, plans[game.Game].Multipliers);
        Save(player, game with { IsClosed = true });
        return ladder.Won;
    }

    private Match? FindOpen(PlayerSession player) =>
        player.Read<Match>(MATCH) is { IsClosed: false } game && plans.ContainsKey(game.Game) ? game : null;

    private static Dictionary<string, GuessingPlan> Read(EventContent content, Catalog catalog)
    {
        JsonObject written = content.Read("guessing");
        Dictionary<string, GuessingPlan> plans = written.Deserialize<Dictionary<string, GuessingPlan>>(Json.Options)!;
        foreach (GuessingPlan plan in plans.Values)
            plan.Check();
        if (catalog.FindBrokenPrize(written) is { } problem)
            throw new InvalidDataException(problem);

        foreach (CatalogItem item in catalog.Items.Where(item => item.ItemClass == TICKET_CLASS))
        {
            var ticket = item.ReadData<Ticket>();
            if (plans.GetValueOrDefault(ticket.GameId)?.Type != ticket.MiniGameType)
                throw new InvalidDataException($"The ticket \"{item.ItemId}\" opens no game");
        }

        return plans;
    }

    private bool IsOnLastLevel(Match game) => game.Ladder.Level == plans[game.Game].Levels.Count - 1;

    private BundleSet GrandPrize(Match game)
    {
        GuessingConfiguration configuration = plans[game.Game].Describe(game.Game);
        return new() { prize_bundle = configuration.grand_prize_bundle_v2, backup_prize_bundle = configuration.grand_prize_backup_bundle_v2 };
    }

    private Match? Find(PlayerSession player, string match) =>
        player.Read<Match>(MATCH) is { } game && game.Id == match && plans.ContainsKey(game.Game) ? game : null;

    private static string Save(PlayerSession player, Match game)
    {
        player.Write(MATCH, game);
        return game.Id;
    }

    private static string NewId() => $"guessing-{Guid.NewGuid():N}";

    internal sealed record GamesRequest(string Type = "");

    internal sealed record Match(string Id, string Game, Ladder Ladder, bool IsClosed = false);

    private sealed record Ticket(string GameId, string MiniGameType);
}
