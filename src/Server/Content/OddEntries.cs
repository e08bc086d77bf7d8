using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Finds entries that can be read, but do something else than their author can have meant.</summary>
internal sealed class OddEntries(
    OddGoods goods, Shop shop, Catalog catalog, Prizes prizes, Wheels wheels, GuessingGames games, TimedEvents events, EventCalendar calendar,
    IslandStores islands, TitleData settings, Economy economy, CardBook cards, Boosters boosters)
{
    /// <summary>The number of pillars by which the content gives frequencies.</summary>
    private const int PACK = 40;

    private const int SECONDS_A_DAY = 24 * 60 * 60, LONGEST_BUILDING = 30 * SECONDS_A_DAY;

    private static readonly Content own = new(ServerOptions.OwnContent);

    /// <summary>The last level. Content with fewer than the server's own may keep what is for later ones.</summary>
    private readonly int lastLevel = Math.Max(islands.MaxLevel, own.Get<IslandsFile>("islands").MaxLevel);

    /// <summary>What can bring points to bars, by the bars in the server's own content.</summary>
    private readonly string[] sources =
    [
        .. events.All.SelectMany(known => BarsOf(own.Get<JsonObject>(known.File))).SelectMany(bar => bar.rewards ?? [])
            .Select(reward => reward.id ?? "").Distinct(),
    ];

    /// <summary>The names by which the game knows its treasures' pictures. Events bring their own for other names.</summary>
    private readonly string[] treasures = [.. own.Get<CatalogFile>("catalog").Collectables.Select(treasure => treasure.Name)];

    /// <summary>The multipliers of the server's own content.</summary>
    private readonly string[] multipliers = [.. own.Get<VCMultipliersConfig>("multipliers").VCMultipliersRoundData.Keys];

    /// <summary>Each finds the odd entries of one kind, whatever becomes of the others.</summary>
    public IEnumerable<Func<IEnumerable<string>>> ListChecks(Content content) =>
    [
        .. goods.ListChecks(lastLevel), FindInCatalog, FindInWheels, FindInCalendar, () => FindFullPillars(content), () => FindInSettings(content),
        () => FindInNewPlayers(content), FindInGroups, FindInMultipliers, FindInRounding, () => FindInIslands(content), FindInEvents,
        () => FindInLinks(content),
    ];

    private IEnumerable<string> FindInCatalog() =>
    [
        .. from item in catalog.Items
           from bundle in catalog.LostIn(item)
           select $"catalog.json, {item.ItemId}: Players don't get what is in \"{bundle.ItemId}\". "
               + (bundle.Bundle.BundledItems is [var part, ..] ? $"Does it contain \"{part}\" itself?" : "It has to bring that itself"),
        .. from treasure in catalog.Items
           where treasure.ItemClass == Catalog.TREASURE_CLASS && !treasures.Contains(treasure.DisplayName)
               && !events.All.Any(known => Names(known.Template["art"], treasure.DisplayName))
           let near = Spelling.FindNear(treasure.DisplayName, treasures)
           where near != null
           select $"catalog.json, {treasure.ItemId}: No pillar has a picture for the name \"{treasure.DisplayName}\". Is it \"{near}\"?",
    ];

    /// <summary>A slice may be more likely than all others together, but hardly if these have probabilities, and it has a percentage.</summary>
    private IEnumerable<string> FindInWheels() =>
        from wheel in wheels.All
        let all = wheel.Value.Slices.Sum(slice => slice.Chance)
        from slice in wheel.Value.Slices
        where slice.Chance > 1 && all - slice.Chance <= 1
        select FormattableString.Invariant(
            $"wheel.json, {wheel.Key}: {slice.Chance / all * 100:0} of 100 turns end on the \"chance\" {slice.Chance}. Is it {slice.Chance / 100}?");

    private IEnumerable<string> FindInCalendar() =>
    [
        .. from slot in calendar.Slots
           where slot.Value.Open < slot.Value.Lock
           select $"liveops/calendar.json, {slot.Key}: It is \"open\" from level {slot.Value.Open}, and locked from {slot.Value.Lock} on",
        .. from slot in calendar.Slots
           where slot.Value.Open > lastLevel
           select $"liveops/calendar.json, {slot.Key}: Nobody reaches level {slot.Value.Open}",
        .. from run in calendar.FindMeeting()
           let day = run.Start.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture)
           select $"liveops/calendar.json: \"{run.Id}\" begins again on {day}, before it has ended",
    ];

    private IEnumerable<string> FindInSettings(Content content)
    {
        foreach (string table in (string[])[TitleData.BOARD_BETS, TitleData.BOOSTED_BETS])
        {
            if (economy.FindUnpayable(table, islands.MaxLevel) is { } unpayable)
                yield return $"title-data.json: {unpayable}";
        }

        if (Version.TryParse($"{settings.Read<JsonObject>("update_application")["oldest_version"]}", out Version? oldest)
            && oldest > typeof(OddEntries).Assembly.GetName().Version)
        {
            yield return $"title-data.json: The \"oldest_version\" is {oldest}, and newer than the game that this server belongs to: "
                + "it can't play here";
        }

        foreach ((string key, string file) in TitleData.Made.Where(made => content.Get<TitleData.TitleDataFile>("title-data").Has(made.Key)))
            yield return $"title-data.json: \"{key}\" does nothing, because it is made from {file}.json";
        if (settings.Read<IslandSettings>("island").RepairRatio is > 1 and var ratio)
        {
            yield return FormattableString.Invariant(
                $"title-data.json: A repair costs {ratio} times as much as the building (\"island_item_fix_price_ratio\")");
        }

        if (boosters.Percentage is > 0 and < 1)
            yield return $"boosters.json, {Boosters.BUILDINGS}: The \"Discount\" is a percentage: 25 for a quarter of the price";
    }

    private IEnumerable<string> FindInNewPlayers(Content content)
    {
        NewPlayerFile first = content.Get<NewPlayerFile>("new-player");
        if (catalog.FindUnknown(first.Balances.Keys) is { } unknown)
            yield return $"new-player.json: {unknown}";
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

    /// <summary>Small amounts may be rounded up a little, but not to more than an island costs.</summary>
    private IEnumerable<string> FindInRounding() =>
        from table in prizes.Multipliers.VCMultipliersRoundData
        from band in table.Value.GetValueOrDefault(Currencies.COINS) ?? []
        where band.Min < band.Round && band.Round > islands.Price(1)
        select FormattableString.Invariant(
            $"multipliers.json, {table.Key}: A few coins are rounded up to {band.Round}, more than the first island costs");

    private IEnumerable<string> FindInIslands(Content content)
    {
        IslandsFile file = content.Get<IslandsFile>("islands");
        if (file.IslandCoins >= 1)
            yield return FormattableString.Invariant($"islands.json: Each island brings {file.IslandCoins} times its price (\"islandCoins\")");
        if (file.PrizeParts?.Values.DefaultIfEmpty().Max() is > 1 and var part)
            yield return FormattableString.Invariant($"islands.json: Prizes are counted from {part} times an island's price (\"prizeParts\")");
        if (file.BuildSeconds?.Values.SelectMany(seconds => seconds).DefaultIfEmpty().Max() is > LONGEST_BUILDING and var longest)
            yield return $"islands.json: A building takes {longest / SECONDS_A_DAY} days (\"buildSeconds\")";
        foreach (int level in Enumerable.Range(2, Math.Max(0, islands.MaxLevel - 2))
            .Where(level => islands.Price(level) < islands.Price(level - 1) / 2).Take(1))
            yield return $"islands.json: From level {level} on, islands get cheaper: this one costs less than half of the one before";
    }

    private IEnumerable<string> FindInLinks(Content content)
    {
        List<LinksFile.Link> links = content.Get<LinksFile>("links").Links;
        return
        [
            .. from link in links
               where link.Start > link.End
               select $"links.json, {link.Id}: It ends before it begins",
            .. from same in links.GroupBy(link => link.Id)
               where same.DistinctBy(link => link.Prize).Count() > 1
               select $"links.json, {same.Key}: Players get only one of the presents, because several links have this id",
        ];
    }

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
        .. from known in events.All
           from goal in BarsOf(known.Template).SelectMany(bar => bar.missions ?? []).SelectMany(mission => (mission.milestones ?? []).Append(mission))
           from amount in goal.prize_bundle.virtual_currencies ?? []
           where amount.Value == 0
           select $"{known.File}.json: The goal {goal.goal} brings 0 \"{amount.Key}\"",
        .. from hunt in events.All.OfType<TreasureEvent>()
           where hunt.HasFreeLevel
           select $"{hunt.File}.json: On some level, a \"price\" of 0 lets players open all places without a tool",
        .. from album in events.All.OfType<CardEvent>()
           from number in album.PrizeNumbers
           where !int.TryParse(number, out int set) || set < 1 || set > Math.Max(cards.Rules.Sets.Count, own.Get<CardsFile>("cards").Sets.Count)
           select $"{album.File}.json: There is no set {number} for the prize in \"set_prizes\"",
    ];

    /// <summary>Whether an event, a game, a wheel or goods have these multipliers.</summary>
    private bool IsNamed(string multipliersId) => shop.All.Any(goods => goods.Terms.VcMultipliers_Id == multipliersId)
        || wheels.All.Values.Any(wheel => wheel.MultipliersId == multipliersId) || games.All.Values.Any(game => game.Multipliers == multipliersId)
        || events.All.Any(known => Names(known.Template, multipliersId));

    private static bool Names(JsonNode? node, string name) => node?.ToJsonString().Contains($"\"{name}\"", StringComparison.Ordinal) == true;

    /// <summary>Raids and cards take their pillars from a pack, and what doesn't fit in is lost.</summary>
    private IEnumerable<string> FindFullPillars(Content content)
    {
        if (content.Get<RaidsFile>("raids").Pillars.Values.Sum() > PACK)
            yield return $"raids.json: There are more than {PACK} \"pillars\" in {PACK}";
        if (cards.Rules.OnPillars is < 0 or > PACK)
            yield return $"cards.json: \"onPillars\" is 0 to {PACK}";
        if (catalog.FindUnknown(cards.Rules.Alone.Values.SelectMany(brought => brought.Keys)) is { } unknown)
            yield return $"cards.json: {unknown}, which cards bring \"alone\"";
        if (content.Get<OutcomesFile>("outcomes").LiteSteps < 1)
            yield return "outcomes.json: Without \"liteSteps\", nobody can play on without energy";
    }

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
