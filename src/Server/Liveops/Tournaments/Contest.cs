using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Players collect points for a place on a board, and the place brings a prize. The result waits until the player has collected it, and no
/// other contest begins for them before.
/// </summary>
internal abstract class Contest : TimedEvent, IActionListener, IOutcomeSource, IRaidCounter, IContest
{
    private const string ENTRY = "contest", SCORES = "contest_scores", PAID = "contest_paid", FIND = "collect_tournament_gae";

    /// <summary>How many runs are known to be paid. One only comes back if the machine's clock was wrong.</summary>
    private const int PAID_KEPT = 10;

    /// <summary>The usual score is the average of this many scores.</summary>
    private const int SCORES_KEPT = 3;

    private readonly PointBars bars;
    private readonly EventPrizes prizes;
    private readonly ContestBoards boards;
    private readonly Every<IContest> all;
    private readonly Dictionary<string, double> treasures;
    private readonly GaeBaseServerData bar;
    private readonly Rules rules;
    private readonly RivalsFile rivals;

    /// <summary>The final scores of the rivals, as fractions of the player's usual score.</summary>
    private readonly List<double> shares;

    /// <param name="content">The name of the configuration's file in the folder "tournaments".</param>
    /// <param name="treasure">The treasure that brings points on pillars.</param>
    /// <param name="slot">The field in which the game reads the points of a raid.</param>
    protected Contest(
        EventFrame frame, PointBars bars, EventPrizes prizes, ContestBoards boards, Content files, Every<IContest> all, string id, string content,
        string treasure, string slot) : base(frame, id, $"tournaments/{content}")
    {
        (this.bars, this.prizes, this.boards, this.all, Slot) = (bars, prizes, boards, all, slot);
        treasures = new() { [treasure] = 2 };
        bar = EventContent.ReadBar(Template["GaeBase"]!);
        rules = Template["config"].Deserialize<Rules>(Json.Options)!;
        if (rules.Bucket_Capacity < 2)
            throw new InvalidDataException("A contest's \"bucket_capacity\" is at least 2");
        rivals = files.Get<Dictionary<string, RivalsFile>>("tournaments/rivals")[id];
        if (rivals.Shares.Count == 0)
            throw new InvalidDataException($"The \"shares\" of \"{id}\" hold at least one rival's");
        shares = rivals.SharesOf(rules.Bucket_Capacity - 1);
    }

    public string Slot { get; }

    protected override string[] Documents => [ENTRY];

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) =>
        Open(player) != null ? treasures : [];

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is TurnPlayed { Found: { } found } turn && treasures.ContainsKey(found))
            PointBars.Tell(turn, Id, Add(player, FIND, turn.Bet));
    }

    RaidReward? IRaidCounter.Count(PlayerSession player, string source, int bet) =>
        Add(player, source, bet) is { } gain ? PointBars.Describe(gain) : null;

    /// <summary>Returns the present board; null for a player who isn't on one, or has collected the result.</summary>
    public Ranking? Rank(PlayerSession player)
    {
        // If the contest needs no points to join, players are on a board from the start.
        if (rules.Minimum_Entry_Score <= 0 && Open(player) is { } open && Find(player, open).Board == null)
            Add(player, FIND, bet: 0);
        if (FindUnpaid(player) is not { } entry)
            return null;

        DateTimeOffset now = Frame.Now < entry.Run.End ? Frame.Now : entry.Run.End;
        List<Standing> standings = boards.Rank(player, entry.Board!.Value, entry.Run, shares, rules.Minimum_Entry_Score, now);
        return new Ranking(standings.Single(standing => standing.Id == player.Id), standings);
    }

    public bool HasResult(PlayerSession player) =>
        FindUnpaid(player) is { } entry && Frame.Now >= entry.Run.End;

    /// <summary>Returns the result and the configuration of its run; null if there is none to collect.</summary>
    public JsonObject? DescribeResult(PlayerSession player)
    {
        if (!HasResult(player))
            return null;

        JsonObject result = Configure(player.Read<Entry>(ENTRY, Id)!.Run);
        result.Remove("GaeBase");
        Ranking ranking = Rank(player)!;
        result["ownerRecord"] = JsonNode.Parse(Json.Write(ranking.Own));
        result["records"] = JsonNode.Parse(Json.Write(ranking.All));
        return result;
    }

    /// <summary>Pays the prize of the player's place, once. The contest ends for the player even if their place has no prize.</summary>
    public void Pay(PlayerSession player)
    {
        if (!HasResult(player))
            return;

        Entry entry = player.Read<Entry>(ENTRY, Id)!;
        int rank = Rank(player)!.Own.Rank;
        if (new TournamentTiers(prizes.For(player), rules.Tiers).FindPrize(rank) is { } prize)
            prizes.Pay(player, prize, rules.Vcmultipliers_Id);
        if (rank == 1)
            player.Counters.Add(rules.Is_Race ? "win_races" : "win_tournaments", 1);

        player.Write(ENTRY, Id, entry with { IsPaid = true });
        player.Write(PAID, Id, PaidRuns(player).Append(entry.Run.ConfigId).TakeLast(PAID_KEPT));
        long board = entry.Board!.Value;
        if (!ContestBoards.PlayersOn(player.Store, board).Any(other => WaitsForResult(other, board)))
            ContestBoards.Delete(player.Store, board);
        player.Write(SCORES, Id, (List<int>)[.. (player.Read<List<int>>(SCORES, Id) ?? []).Append(entry.Points).TakeLast(SCORES_KEPT)]);
    }

    /// <summary>
    /// Whether the player has collected the run's result. If the machine's clock was ahead then, the run comes back, and would bring another.
    /// </summary>
    protected override bool IsDone(PlayerSession player, EventRun run) => PaidRuns(player).Contains(run.ConfigId);

    /// <summary>
    /// Returns the announced run. It is delayed until the results of all other contests are collected. A player on a board keeps the run
    /// until its very end, so that the game asks for the result.
    /// </summary>
    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now)
    {
        if (all.Any(contest => contest.HasResult(player)))
            return null;

        return base.Announced(player, now)
            ?? (player.Read<Entry>(ENTRY, Id) is { Board: not null, Run: var run }
                && run.Start <= now && now < run.End && !IsDone(player, run) ? run : null);
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.GaeScore = Find(pull.Player, run).Points;
        return true;
    }

    /// <summary>
    /// Returns the player's latest contest, if they are on a board and haven't collected the result. Data that were restored from a copy can
    /// name a board that has been deleted. While the contest is left out, the result waits, because its prizes aren't known.
    /// </summary>
    private Entry? FindUnpaid(PlayerSession player) =>
        !Frame.Content.IsLeftOut(File) && player.Read<Entry>(ENTRY, Id) is { Board: { } board, IsPaid: false } entry
        && !IsDone(player, entry.Run) && ContestBoards.Exists(player.Store, board) ? entry : null;

    /// <summary>Whether the player on the board still has to collect the result. That may take years.</summary>
    private bool WaitsForResult(PlayerSession player, long board) => FindUnpaid(player)?.Board == board;

    private BarGain? Add(PlayerSession player, string source, int bet)
    {
        if (Open(player) is not { } run)
            return null;

        Entry entry = Find(player, run);
        BarGain gain = bars.Add(player, bar, entry.Points, (long)bar.WorthOf(source) * bet, hasPrizes: !rules.Is_Race);
        entry = entry with { Points = gain.Total };
        if (entry.Board is { } board)
            ContestBoards.SetScore(player, board, entry.Points);
        else if (entry.Points >= rules.Minimum_Entry_Score)
            entry = entry with { Board = ContestBoards.Join(player, run, shares.Count + 1, UsualScore(player), entry.Points, Frame.Now) };

        player.Write(ENTRY, Id, entry);
        return gain;
    }

    /// <summary>
    /// Returns the player's state in a run. Data that were restored from a copy can name a board that has been deleted. The player then goes on
    /// with their points on another one.
    /// </summary>
    private Entry Find(PlayerSession player, EventRun run)
    {
        if (player.Read<Entry>(ENTRY, Id) is not { } entry || entry.Run.ConfigId != run.ConfigId)
            return new Entry(run);
        return entry.Board is { } board && !ContestBoards.Exists(player.Store, board) ? entry with { Board = null, IsPaid = false } : entry;
    }

    private List<string> PaidRuns(PlayerSession player) => player.See<List<string>>(PAID, Id) ?? [];

    /// <summary>The player's usual score. It has a minimum, so that players who have hardly played lately still have rivals to beat.</summary>
    private int UsualScore(PlayerSession player) =>
        player.Read<List<int>>(SCORES, Id) is { Count: > 0 } scores ? Math.Max((int)scores.Average(), rivals.First / 2) : rivals.First;

    /// <summary>The player's state in their latest contest.</summary>
    /// <param name="Board">The id of the player's board; null before the player has enough points.</param>
    internal sealed record Entry(EventRun Run, int Points = 0, long? Board = null, bool IsPaid = false);

    /// <param name="Minimum_Entry_Score">The points with which a player joins a board.</param>
    /// <param name="Bucket_Capacity">The number of places on a board.</param>
    private sealed record Rules(
        List<TournamentTier> Tiers, int Minimum_Entry_Score, int Bucket_Capacity, string? Vcmultipliers_Id = null, bool Is_Race = false);
}
