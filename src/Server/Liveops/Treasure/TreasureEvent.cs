using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// The player looks for a treasure in the places of each level. The content of the next place is drawn before the player chooses one, and
/// stays the same if they leave. The game credits the finds itself when the player leaves; those of an interrupted visit are paid at the next
/// login.
/// </summary>
internal abstract class TreasureEvent : TimedEvent, IMinigameHost, IActionListener, IOutcomeSource, ILoginStep
{
    /// <summary>The board of events whose configuration has none.</summary>
    protected const string SAND = "fortunechase";
    protected const string LOOK = "board";
    private const string HUNT = "treasure_hunt", IS_WON = "miniGameCompleted", BAR = "GaeBase";

    private readonly PointBars bars;
    private readonly EventPrizes prizes;
    private readonly Actions actions;
    private readonly string currency;
    private readonly string[] boards;
    private readonly Phase[] phases;

    /// <summary>How many of forty pillars hold each map.</summary>
    private readonly Dictionary<string, double> maps;

    /// <param name="prefix">The common beginning of the ids of the event's maps on pillars.</param>
    /// <param name="boards">The boards that the game has for the event.</param>
    protected TreasureEvent(
        EventFrame frame, PointBars bars, EventPrizes prizes, Actions actions, string id, string content, string currency, string prefix,
        params string[] boards) : base(frame, id, content)
    {
        (this.bars, this.prizes, this.actions, this.currency, this.boards) = (bars, prizes, actions, currency, boards);
        maps = new() { [$"{prefix}_small_collectable"] = 2, [$"{prefix}_medium_collectable"] = 1, [$"{prefix}_large_collectable"] = 1 };
        JsonArray more = Template[EventContent.MORE_PHASES]?.AsArray() ?? [];
        phases = [.. Enumerable.Range(0, Template["phases"]?.GetValue<int>() ?? more.Count + 1).Select(
            phase => ReadPhase(phase == 0 ? null : more.ElementAtOrDefault(phase - 1)?.AsObject()))];
    }

    public override string Currency => currency;
    protected override string[] Documents => [HUNT];

    /// <summary>What players call the event.</summary>
    public virtual string Title => $"{Template["config"]!["title"]}";

    /// <summary>The probability that a place has the treasure, in each phase.</summary>
    public IEnumerable<double> Chances => phases.Select(phase => phase.Plan.Chance);

    public bool HasFreeLevel => phases.Any(phase => phase.Plan.HasFreeLevel);

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => GivesCurrency(player) ? maps : [];

    /// <summary>
    /// Whether treasures and prizes bring the event's currency. False after the last phase and after the event, when it has no use.
    /// </summary>
    public override bool GivesCurrency(PlayerSession player) => Open(player) != null && Find(player) is { } hunt && hunt.Phases < phases.Length;

    /// <summary>Returns the player's progress in the present run, also for some time after its end.</summary>
    public TreasureHunt? Find(PlayerSession player) =>
        FindRun(player) is { } run && player.Read<TreasureHunt>(HUNT, Id) is { } hunt && hunt.Run == run.ConfigId ? hunt : null;

    /// <summary>Whether the player has found everything; null if they take part in no run.</summary>
    public bool? IsComplete(PlayerSession player) => Find(player) is { } hunt ? hunt.Phases >= phases.Length : null;

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && maps.ContainsKey(found))
            PointBars.Tell(turn, Id, Collect(player, found, turn.Bet));
    }

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        if (player.Read<TreasureHunt>(HUNT, Id) is { } hunt)
            Save(player, Settle(player, hunt));
    }

    public string? Open(PlayerSession player, string ticket)
    {
        if (Find(player) is not { } hunt || hunt.Phases >= phases.Length || ticket != PhaseOf(hunt).Plan.Ticket)
            return null;

        string match = $"treasure-{Guid.NewGuid():N}";
        Save(player, Settle(player, hunt) with { Match = match, IsAsked = false });
        return match;
    }

    /// <summary>Returns the same match: it outlasts the server's restarts.</summary>
    public string? Reopen(PlayerSession player, string match, string type) =>
        Find(player, match) is { } hunt && type == PhaseOf(hunt).Plan.Ticket ? match : null;

    public object? Join(PlayerSession player, string match) => Find(player, match) is { } hunt
        ? new
        {
            configuration = PhaseOf(hunt).Plan.Describe(PhaseOf(hunt).Changes?[LOOK] ?? FindLook(FindRun(player)!)),
            current_level = hunt.Ladder.Level,
            retry_count = hunt.Ladder.Losses
        }
        : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => Find(player, match) is not { } hunt ? null
        : new MatchReply(request.Operation, (GuessingState)request.Operation switch
        {
            GuessingState.GetNextTurn => GoOn(player, hunt),
            GuessingState.RetryWithVC => TryAgain(player, hunt),
            GuessingState.Quit => Close(player, hunt, request.TryRead(IS_WON, out bool isWon) && isWon),
            _ => throw Refusal.Invalid("The event has no such operation"),
        });

    /// <exception cref="InvalidDataException">The game doesn't have the board, so it would leave the event out.</exception>
    protected void CheckBoard(JsonNode config)
    {
        string board = (string?)config["game_type"] is { Length: > 0 } named ? named : SAND;
        if (!boards.Contains(board))
            throw new InvalidDataException($"{Id} has no board \"{board}\"");
    }

    /// <summary>Replaces values in the parts of a configuration, such as "title" in "config". Parts that aren't objects are replaced whole.</summary>
    protected static void Change(JsonObject configuration, JsonObject? changes)
    {
        foreach ((string part, JsonNode? changed) in changes ?? [])
        {
            if (changed is JsonObject values && configuration[part] is JsonObject known)
            {
                foreach ((string key, JsonNode? value) in values)
                    known[key] = value?.DeepClone();
            }
            else
                configuration[part] = changed?.DeepClone();
        }
    }

    /// <summary>Returns the look of the board in that run; null for the game's own.</summary>
    protected virtual JsonNode? FindLook(EventRun run) => Template[LOOK];

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        PlayerSession player = pull.Player;
        TreasureHunt? hunt = player.Read<TreasureHunt>(HUNT, Id);
        if (hunt?.Run != run.ConfigId)
        {
            if (hunt != null)
                Settle(player, hunt);

            // Progress that is left from the last run expires.
            Save(player, hunt = new TreasureHunt(run.ConfigId, Points: 0, Phases: 0, new Ladder()));
            player.Balances[currency] = Template["start"]!.GetValue<int>();
        }

        entry.GaeScore = hunt.Points;
        entry.VirtualCurrency = player.Balances[currency];
        entry.IsComplete = hunt.Phases >= phases.Length;
        if (phases.Length > 1)
            (entry.IsConsecutive, entry.ChainIndex, entry.ChainTotal) = (true, Math.Min(hunt.Phases + 1, phases.Length), phases.Length);
        Change(entry.Configuration, PhaseOf(hunt).Changes);
        entry.Configuration.Remove(EventContent.MORE_PHASES);
        entry.Configuration.Remove(LOOK);
        return true;
    }

    /// <summary>The last phase stays when everything is found.</summary>
    private Phase PhaseOf(TreasureHunt hunt) => phases[Math.Min(hunt.Phases, phases.Length - 1)];

    /// <param name="changes">What is different from the first phase.</param>
    private Phase ReadPhase(JsonObject? changes)
    {
        JsonObject configuration = Template.DeepClone().AsObject();
        Change(configuration, changes);
        CheckBoard(configuration["config"]!);
        return new Phase(changes, new TreasurePlan(configuration, currency), Frame.Content.ReadCheckedBar(configuration[BAR]!));
    }

    private EventRun? FindRun(PlayerSession player) => OpenLately(player, AfterEnd.Match);

    private TreasureHunt? Find(PlayerSession player, string match) => Find(player) is { } hunt && hunt.Match == match ? hunt : null;

    private void Save(PlayerSession player, TreasureHunt hunt) => player.Write(HUNT, Id, hunt);

    /// <summary>Pays the finds of the visit, once.</summary>
    private TreasureHunt Settle(PlayerSession player, TreasureHunt hunt)
    {
        foreach (PrizeBundle prize in hunt.Ladder.Won)
            prizes.Pay(player, prize, PhaseOf(hunt).Plan.Multipliers);
        return hunt with { Ladder = hunt.Ladder with { Won = [] } };
    }

    private Choice GoOn(PlayerSession player, TreasureHunt hunt)
    {
        Ladder ladder = hunt.Ladder;
        if (ladder.Drawn is { } drawn)
        {
            // A result that the game hasn't received in this visit, or an empty place, is returned again: asking again doesn't change it.
            if (!hunt.IsAsked || !drawn.IsWin())
            {
                Save(player, hunt with { IsAsked = true });
                return drawn;
            }

            if (PhaseOf(hunt).Plan.IsLast(ladder.Level))
                throw Refusal.Invalid("There is no deeper level");
            Pay(player, hunt);
            ladder = ladder.GoOn(prizes.For(player));
        }

        return Draw(player, hunt with { Ladder = ladder });
    }

    private Choice TryAgain(PlayerSession player, TreasureHunt hunt)
    {
        if (hunt.Ladder.Drawn?.IsWin() != false)
            throw Refusal.Invalid("Only an empty place can be tried again");

        Pay(player, hunt);
        return Draw(player, hunt with { Ladder = hunt.Ladder.TryAgain(prizes.For(player)) });
    }

    private Choice Draw(PlayerSession player, TreasureHunt hunt)
    {
        Choice drawn = PhaseOf(hunt).Plan.Draw(hunt.Ladder, player.Balances, player.Luck("treasure"));
        Save(player, hunt with { Ladder = hunt.Ladder with { Drawn = drawn }, IsAsked = true });
        return drawn;
    }

    /// <param name="isWon">Whether the player has found everything on the last level.</param>
    private object Close(PlayerSession player, TreasureHunt hunt, bool isWon)
    {
        if (isWon)
        {
            TreasurePlan plan = PhaseOf(hunt).Plan;
            if (!plan.IsLast(hunt.Ladder.Level) || !hunt.IsAsked || hunt.Ladder.Drawn?.IsWin() != true)
                throw Refusal.Invalid("There is more to be found");

            Pay(player, hunt);
            hunt = hunt with { Ladder = hunt.Ladder.GoOn(prizes.For(player)) };
            hunt.Ladder.Won.Add(prizes.For(player).GetValidPrizeBundle(plan.GrandPrize));
            TreasureHunt next = Settle(player, hunt) with { Phases = hunt.Phases + 1, Ladder = new Ladder() };

            // A phase with a bar of its own begins it anew.
            hunt = PhaseOf(next).Changes?.ContainsKey(BAR) == true ? next with { Points = 0 } : next;
        }

        Save(player, Settle(player, hunt) with { Match = null });
        return new { };
    }

    /// <summary>Takes the price of the place that the player has looked into.</summary>
    private void Pay(PlayerSession player, TreasureHunt hunt)
    {
        foreach ((string code, long price) in PhaseOf(hunt).Plan.PriceOn(hunt.Ladder.Level))
            actions.Take(player, code, price);
    }

    private BarGain? Collect(PlayerSession player, string map, int bet)
    {
        if (Find(player) is not { } hunt || hunt.Phases >= phases.Length)
            return null;

        GaeBaseServerData bar = PhaseOf(hunt).Bar;
        BarGain gain = bars.Add(player, bar, hunt.Points, (long)bar.WorthOf(map) * bet);
        Save(player, hunt with { Points = gain.Total });
        return gain;
    }

    private sealed record Phase(JsonObject? Changes, TreasurePlan Plan, GaeBaseServerData Bar);
}
