using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// The season pass, shown as a vine. Each bet brings points, and each leaf that they reach has a free prize and one for players with the gold
/// pass. Points beyond the last leaf are saved up until the season's end.
/// </summary>
internal sealed class SeasonPass : TimedEvent, IActionListener, IItemReceiver
{
    public const string TICKET = "SeasonPassPremiumTicket", SAVINGS = Currencies.PASS_SAVINGS;
    private const string SEASONS = "season_pass", STEPS = "steps";
    private const int COLLECTED_KEPT = 3;

    private readonly PointBars bars;
    private readonly EventPrizes prizes;

    public SeasonPass(EventFrame frame, PointBars bars, EventPrizes prizes) : base(frame, "SeasonPass", "pass/event")
    {
        (this.bars, this.prizes) = (bars, prizes);
        Bar = EventContent.ReadBar(Template["GaeBase"]!);
        Bank = new PassBank(Template["config"]!["bank_currencies"].Deserialize<Dictionary<string, string>>(Json.Options) ?? []);
        Leaves = PassLeaf.ReadAll(Template, Bar);
    }

    public override string Currency => SAVINGS;
    public override IEnumerable<string> OwnCurrencies => Bank.Codes;

    /// <summary>None: each season has a document of its own, and its savings are in it.</summary>
    protected override string[] Documents => [];

    /// <summary>The points bar of the whole season.</summary>
    public GaeBaseServerData Bar { get; }
    public PassBank Bank { get; }
    public List<PassLeaf> Leaves { get; }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not TurnPlayed turn || Open(player) is not { } run)
            return;

        PassSeason season = Find(player, run);
        long ahead = Bar.missions!.Sum(mission => (long)mission.goal) - season.Points;
        BarGain gain = bars.Add(player, Bar, season.Points, Math.Min(ahead, (long)Bar.WorthOf(STEPS) * turn.Bet));
        Save(player, season with { Points = gain.Total });
        turn.Reply["season_pass"] = new { score = gain.Total, saved = Count(player), prizes = gain.Stops.SelectMany(stop => stop) };
    }

    /// <summary>Stores the ticket for the gold pass. It is used when the game has shown the player that the pass is active.</summary>
    public void Receive(PlayerSession player, CatalogItem item)
    {
        if (item.ItemClass == TICKET)
            Keep(player, item);
    }

    /// <summary>Claims a prize, once. It is paid as soon as the server has counted enough points.</summary>
    [Procedure("ClaimSeasonPassReward")]
    public void Claim(PlayerSession player, ClaimRequest request)
    {
        (string leaf, bool isGold) = (request.RewardId, request.IsPremiumReward);
        if (!Leaves.Exists(known => known.Id == leaf))
            throw Refusal.NotFound("There is no such leaf");

        // The game may send a claim just after the end of the season for which it is meant.
        List<PassSeason> seasons = FindAll(player);
        PassSeason? live = seasons.Find(season => !season.IsOver);
        PassSeason? claimed = live != null && IsGrown(live, leaf) ? live
            : seasons.Find(season => season.IsOver && IsGrown(season, leaf) && !season.IsClaimed(leaf, isGold)) ?? live;
        if (claimed?.Claims.TryAdd(PassSeason.KeyOf(leaf, isGold), false) == true)
            Save(player, claimed);
    }

    [Procedure("ConvertToSeasonPassPremium")]
    public void GoGold(PlayerSession player)
    {
        List<PassSeason> seasons = FindAll(player);
        if ((seasons.Find(season => !season.IsOver) ?? seasons.LastOrDefault()) is not { } season)
            throw Refusal.NotNow("There is no season pass now");
        if (season.IsGold)
            return;
        if (!UseTicket(player, TICKET))
            throw Refusal.NotNow("The player has no ticket for it");

        Save(player, season with { IsGold = true });
    }

    /// <summary>
    /// Returns the seasons that have ended and wait to be collected, the oldest first. While the pass is left out, its prizes aren't known.
    /// </summary>
    public List<PassSeason> FindEnded(PlayerSession player) =>
        Frame.Content.IsLeftOut(File) ? [] : FindAll(player).FindAll(season => season.IsOver);

    /// <summary>Stores the season, and pays claimed prizes that can be paid now.</summary>
    public void Save(PlayerSession player, PassSeason season)
    {
        foreach (bool isGold in season.Claims.ContainsValue(false) ? (bool[])[false, true] : [])
        {
            if (season.IsGold || !isGold)
                Pay(player, season, isGold, leaf => season.IsClaimed(leaf.Id, isGold));
        }

        player.Write(SEASONS, season.Run, season);
    }

    /// <summary>Ends a season whose prizes are collected or declined.</summary>
    public static void Close(PlayerSession player, PassSeason season)
    {
        player.Write(SEASONS, season.Run, season with { IsCollected = true });
        foreach (PassSeason old in player.ReadAll<PassSeason>(SEASONS).Values
            .Where(each => each.IsCollected).OrderByDescending(each => each.Start).Skip(COLLECTED_KEPT))
            player.Write<PassSeason>(SEASONS, old.Run, null);
    }

    /// <summary>The number of leaves that the player has reached.</summary>
    public int CountGrown(PassSeason season)
    {
        var way = new MissionHandler(Bar, season.Points);
        way.Init();
        return Math.Min(way.Mission, Leaves.Count);
    }

    /// <summary>Pays the prizes of leaves that the player has reached, either the free or the gold ones. Each is paid once.</summary>
    public void Pay(PlayerSession player, PassSeason season, bool isGold, Func<PassLeaf, bool> isMeant)
    {
        foreach (PassLeaf leaf in Leaves.Take(CountGrown(season)).Where(isMeant))
        {
            string key = PassSeason.KeyOf(leaf.Id, isGold);
            if (season.Claims.GetValueOrDefault(key))
                continue;

            season.Claims[key] = true;
            prizes.Pay(player, isGold ? leaf.Gold : leaf.Free, Bar.vcmultipliers_id);
        }
    }

    /// <summary>Keeps the ticket until <see cref="UseTicket"/>.</summary>
    public static void Keep(PlayerSession player, CatalogItem ticket) => player.Write(
        OwnedItem.FEATURE, ticket.ItemId, new OwnedItem(ticket.ItemId, ticket.ItemId, ticket.ItemClass, ticket.DisplayName));

    public static bool HasTicket(PlayerSession player, string kind) => FindTicket(player, kind) != null;

    /// <summary>Returns false when there is no such ticket.</summary>
    public static bool UseTicket(PlayerSession player, string kind)
    {
        string? ticket = FindTicket(player, kind);
        if (ticket != null)
            player.Write<OwnedItem>(OwnedItem.FEATURE, ticket, null);
        return ticket != null;
    }

    private static string? FindTicket(PlayerSession player, string kind) =>
        player.ReadAll<OwnedItem>(OwnedItem.FEATURE).FirstOrDefault(item => item.Value.ItemClass == kind).Key;

    /// <summary>The claims as the game reads them. It treats a leaf without an entry as claimed.</summary>
    public object Describe(PassSeason season) => new
    {
        is_premium = season.IsGold,
        user_rewards = new
        {
            free_rewards = Leaves.ToDictionary(leaf => leaf.Id, leaf => season.IsClaimed(leaf.Id, isGold: false)),
            premium_rewards = Leaves.ToDictionary(leaf => leaf.Id, leaf => season.IsClaimed(leaf.Id, isGold: true)),
        },
    };

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        PassSeason season = Find(pull.Player, run);
        Save(pull.Player, season);
        entry.GaeScore = season.Points;
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        entry.SeasonPass = Describe(season);
        return true;
    }

    /// <summary>
    /// Returns the player's state in a season. If a changed calendar has let it begin before the last one's end, it has the gold pass that the
    /// player has bought for that.
    /// </summary>
    private PassSeason Find(PlayerSession player, EventRun run) =>
        FindAll(player).Find(season => season.Run == run.ConfigId) ?? new PassSeason(run.ConfigId, run.Start, run.End, IsGold: player
            .ReadAll<PassSeason>(SEASONS).Values.Any(last => last.IsGold && last.Start <= Frame.Now && Frame.Now < last.End));

    /// <summary>
    /// Returns the player's seasons that aren't collected. If the last one has ended, its savings are stored with it, and the balances start at
    /// 0 for the next season. One that had only ended by a wrong clock goes on.
    /// </summary>
    private List<PassSeason> FindAll(PlayerSession player)
    {
        List<PassSeason> seasons = [.. player.ReadAll<PassSeason>(SEASONS).Values.OrderBy(season => season.Start)];
        string? present = Frame.Calendar.Find(player, Id, Frame.Now)?.ConfigId;
        int ending = seasons.FindIndex(season => !season.IsOver && season.Run != present);
        if (ending >= 0)
        {
            seasons[ending] = seasons[ending] with { IsOver = true, Saved = Count(player) };
            foreach (string code in Bank.Codes)
                player.Balances[code] = 0;
            Save(player, seasons[ending]);
        }

        int resumed = seasons.FindIndex(season => season.IsOver && season.Run == present);
        if (resumed >= 0)
        {
            foreach (string code in Bank.Codes)
                player.Balances.Add(code, seasons[resumed].SavedIn(code));
            seasons[resumed] = seasons[resumed] with { IsOver = false, IsCollected = false, Bank = 0, Saved = [] };
            Save(player, seasons[resumed]);
        }
        return seasons.FindAll(season => !season.IsCollected);
    }

    private Dictionary<string, long> Count(PlayerSession player) => Bank.Codes.ToDictionary(code => code, code => player.Balances[code]);

    private bool IsGrown(PassSeason season, string leaf) => Leaves.FindIndex(known => known.Id == leaf) < CountGrown(season);

    internal sealed record ClaimRequest(string RewardId, bool IsPremiumReward = false);
}
