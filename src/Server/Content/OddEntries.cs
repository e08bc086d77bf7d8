using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Finds entries that can be read, but do something else than their author can have meant.</summary>
internal sealed class OddEntries(
    Shop shop, Profits profits, Prizes prizes, TimedEvents events, EventCalendar calendar, IslandStores islands, TitleData settings,
    Economy economy, CardBook cards)
{
    /// <summary>The number of pillars by which the content gives frequencies.</summary>
    private const int PACK = 40;

    private static readonly Content own = new(ServerOptions.OwnContent);

    /// <summary>The last level. Content with fewer than the server's own may keep what is for later ones.</summary>
    private readonly int lastLevel = Math.Max(islands.MaxLevel, own.Get<IslandsFile>("islands").MaxLevel);

    /// <summary>What can bring points to bars, by the bars in the server's own content.</summary>
    private readonly string[] sources =
    [
        .. events.All.SelectMany(known => BarsOf(own.Get<JsonObject>(known.File))).SelectMany(bar => bar.rewards ?? [])
            .Select(reward => reward.id ?? "").Distinct(),
    ];

    /// <summary>The multipliers of the server's own content.</summary>
    private readonly string[] multipliers = [.. own.Get<VCMultipliersConfig>("multipliers").VCMultipliersRoundData.Keys];

    public IEnumerable<string> Find(Content content) =>
    [
        .. FindInStore(), .. FindInCalendar(), .. FindFullPillars(content), .. FindInSettings(content), .. FindInGroups(), .. FindInMultipliers(),
        .. FindInEvents(),
    ];

    private IEnumerable<string> FindInStore() =>
    [
        .. from goods in shop.All
           let problem = FindProblem(goods)
           where problem != null
           select $"store.json, {goods.Terms.Id}: {problem}",
        .. FindDoubled(),
        .. FindLocked(),
        .. from market in events.All.OfType<Market>()
           where calendar.Ids.Contains(market.Id) && !shop.All.Any(goods => goods.Terms.Price.ContainsKey(market.Currency))
           select $"store.json: Nothing is sold for \"{market.Currency}\", so the market \"{market.Id}\" never opens",
    ];

    private IEnumerable<string> FindInCalendar() =>
    [
        .. from slot in calendar.Slots
           where slot.Value.Open < slot.Value.Lock
           select $"liveops/calendar.json, {slot.Key}: It is \"open\" from level {slot.Value.Open}, and locked from {slot.Value.Lock} on",
        .. from slot in calendar.Slots
           where slot.Value.Open > lastLevel
           select $"liveops/calendar.json, {slot.Key}: Nobody reaches level {slot.Value.Open}",
        .. from run in calendar.FindMeeting()
           select FormattableString.Invariant(
               $"liveops/calendar.json: \"{run.Id}\" begins again on {run.Start:yyyy-MM-dd}, before it has ended"),
    ];

    private IEnumerable<string> FindInSettings(Content content)
    {
        if (economy.FindUnpayable(TitleData.BOOSTED_BETS, islands.MaxLevel) is { } unpayable)
            yield return $"title-data.json: {unpayable}";
        if (Version.TryParse($"{settings.Read<JsonObject>("update_application")["oldest_version"]}", out Version? oldest)
            && oldest > typeof(OddEntries).Assembly.GetName().Version)
        {
            yield return $"title-data.json: The \"oldest_version\" is {oldest}, and newer than the game that this server belongs to: "
                + "it can't play here";
        }

        foreach ((string key, string file) in TitleData.Made.Where(made => content.Get<TitleData.TitleDataFile>("title-data").Has(made.Key)))
            yield return $"title-data.json: \"{key}\" does nothing, because it is made from {file}.json";

        NewPlayerFile first = content.Get<NewPlayerFile>("new-player");
        foreach (string code in ((string[])[Currencies.COINS, Currencies.STEPS]).Where(code => first.Tutorial && first.Balances.ContainsKey(code)))
            yield return $"new-player.json: Players begin with the \"{code}\" of the tutorial's \"start_vc\", and not with these";
    }

    private IEnumerable<string> FindInGroups() =>
    [
        .. from each in settings.Groups
           where each.From > Math.Min(each.To, lastLevel) || each.Percent < 1
           select $"title-data.json, {each.Id}: Nobody belongs to this group",
        .. from each in settings.Groups
           from id in each.Multipliers?.VCMultipliers.Keys.AsEnumerable() ?? []
           where !multipliers.Contains(id) && Spelling.FindNear(id, multipliers) != null && !IsNamed(id)
           select $"title-data.json, {each.Id}: Nothing has the multipliers \"{id}\"{Spelling.Suggest(id, multipliers)}",
    ];

    private IEnumerable<string> FindInMultipliers() =>
        from table in (string[])[Shop.SHOP_MULTIPLIER, Shop.OFFER_MULTIPLIER]
        from factor in prizes.Multipliers.VCMultipliers.GetValueOrDefault(table)?.GetValueOrDefault(Currencies.COINS)?.Values.AsEnumerable() ?? []
        let counted = PrizeScaling.PriceFactor(factor)
        where counted != factor
        select FormattableString.Invariant(
            $"multipliers.json, {table}: Prices grow by whole factors from 1 on, so {factor} counts as {counted}");

    private IEnumerable<string> FindInEvents() =>
    [
        .. from album in events.All.OfType<Album>()
           let goal = album.Bar.missions?.Sum(mission => mission.goal)
           let count = cards.AlbumOf(season: 0).Sum(set => set.Cards.Count)
           where goal > count
           select $"{album.File}.json: The bar is full with {goal} cards, and the album has {count}",
        .. from known in events.All
           let gap = FindGap(known.Template["config"]?["tiers"].Deserialize<List<TournamentTier>>(Json.Options) ?? [])
           where gap != null
           select $"{known.File}.json: {gap}",
        .. from known in events.All
           from source in BarsOf(known.Template).SelectMany(bar => bar.rewards ?? []).Select(reward => reward.id ?? "").Distinct()
           where !sources.Contains(source) && Spelling.FindNear(source, sources) != null
           select $"{known.File}.json: Nothing brings points as \"{source}\"{Spelling.Suggest(source, sources)}",
    ];

    /// <summary>Whether an event or goods have these multipliers.</summary>
    private bool IsNamed(string multipliersId) => shop.All.Any(goods => goods.Terms.VcMultipliers_Id == multipliersId)
        || events.All.Any(known => known.Template.ToJsonString().Contains($"\"{multipliersId}\"", StringComparison.Ordinal));

    /// <summary>Raids and cards take their pillars from a pack, and what doesn't fit in is lost.</summary>
    private IEnumerable<string> FindFullPillars(Content content)
    {
        if (content.Get<RaidsFile>("raids").Pillars.Values.Sum() > PACK)
            yield return $"raids.json: There are more than {PACK} \"pillars\" in {PACK}";
        if (content.Get<CardsFile>("cards").OnPillars is < 0 or > PACK)
            yield return $"cards.json: \"onPillars\" is 0 to {PACK}";
        if (content.Get<OutcomesFile>("outcomes").LiteSteps < 1)
            yield return "outcomes.json: Without \"liteSteps\", nobody can play on without energy";
    }

    private string? FindProblem(Goods goods) => FindProblem(goods.Terms)
        ?? (goods.CustomData["item_id_before_discount"]?.ToString() is { Length: > 0 } usual && shop.All.All(other => other.Terms.Id != usual)
            ? $"There are no goods \"{usual}\" that it could be cheaper than{Spelling.Suggest(usual, shop.All.Select(other => other.Terms.Id))}"
            : null)
        ?? (goods.Terms.Unblock_Items.Except(
            shop.All.Where(other => other.Terms.Multi_Offer_Id == goods.Terms.Multi_Offer_Id).Select(other => other.Terms.Section_Id)).ToArray()
            is [var missing, ..] ? $"The section {missing}, which it opens, doesn't exist" : null)
        ?? FindTimeProblem(goods.Copy())
        ?? (profits.Find(goods.Terms) is { } code ? $"It can be bought without end, and brings more \"{code}\" than it costs" : null);

    private string? FindProblem(Terms terms) =>
        terms.Start_Time >= terms.End_Time ? "It ends before it begins"
        : terms.Level > lastLevel ? $"Nobody reaches level {terms.Level}"
        : terms.Chain_Id.Length > 0 && !terms.IsInChain ? $"Goods of the type \"{terms.Type}\" wait for no others, so its \"chain_id\" does nothing"
        : terms is { IsLink: false, Is_Ad: false, HasEnd: false, Limits.Usages_Before_Cooldown: 0 }
            && (terms.Is_Task || terms.Price.Values.FirstOrDefault() == 0)
            ? "It costs nothing, and can be had without end"
        : terms.Price.Count > 1 ? "Only the first price counts"
        : terms.Limits is { Availability: < 0 } or { Cooldown: < 0 } or { Usages_Before_Cooldown: < 0 } ? "No limit is below 0"
        : terms is { Is_Task: true, Limits.Task_Effort: < 1 } ? "Its task has no \"task_effort\", and is done from the start"
        : terms.Missions.Count > 0 && !OfferPopups.HasBar(terms.Popup_Name) ? $"Its missions bring nothing, because \"{terms.Popup_Name}\" has no bar"
        : null;

    /// <summary>The game counts each player's own time for an offer, and shows it on the offer's badge.</summary>
    private static string? FindTimeProblem(JsonObject offer) =>
        $"{offer["time_limited"]}" != "true" ? null
        : !int.TryParse($"{offer["timer_seconds"]}", out int seconds) || seconds < 1 ? "It is \"time_limited\", and has no \"timer_seconds\""
        : $"{offer["has_badge"]}" != "true" ? "It is \"time_limited\", and its time never begins, because it has no badge (\"has_badge\")"
        : null;

    /// <summary>Finds sections at one place of an offer. Only one of them could be reached.</summary>
    private IEnumerable<string> FindDoubled() => shop.All.Select(goods => goods.Terms).Where(terms => terms.Multi_Offer_Id.Length > 0)
        .GroupBy(terms => (terms.Multi_Offer_Id, terms.Section_Id)).Where(same => same.Count() > 1)
        .Select(same => $"store.json, {same.Last().Id}: Its \"section_id\" is also that of \"{same.First().Id}\"");

    /// <summary>
    /// Finds sections that wait for each other. Each opens after all that name it; where players choose between some of these, one is enough.
    /// </summary>
    private IEnumerable<string> FindLocked() => shop.All.Select(goods => goods.Terms).Where(terms => terms.Multi_Offer_Id.Length > 0)
        .GroupBy(terms => terms.Multi_Offer_Id).SelectMany(offer =>
        {
            List<Terms> open = [], opening;
            do
            {
                opening = [.. offer.Except(open).Where(section => offer
                    .Where(other => other.Is_Blocker && other.Unblock_Items.Contains(section.Section_Id))
                    .GroupBy(other => other.Choice_Group.Length > 0 ? other.Choice_Group : other.Id)
                    .All(choice => choice.Any(open.Contains)))];
                open.AddRange(opening);
            }
            while (opening.Count > 0);

            return offer.Except(open);
        })
        .Select(section => $"store.json, {section.Id}: It never opens, because it waits for sections that wait for it");

    private static IEnumerable<GaeBaseServerData> BarsOf(JsonNode? node) => (node as JsonObject)?
        .SelectMany(field => field.Key is "GaeBase" or "gaeBase" ? [EventContent.ReadBar(field.Value!)] : BarsOf(field.Value)) ?? [];

    private static string? FindGap(List<TournamentTier> tiers)
    {
        int last = 0;
        foreach (TournamentTier tier in tiers)
        {
            if (tier.start != last + 1 || tier.end < tier.start)
                return $"The \"tiers\" have a gap or a fault after place {last}";
            last = tier.end;
        }

        return null;
    }
}
