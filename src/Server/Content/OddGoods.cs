using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Finds goods that can be sold, but not as their author can have meant it.</summary>
internal sealed class OddGoods(
    Shop shop, Profits profits, Worth worth, Catalog catalog, TimedEvents events, EventCalendar calendar)
{
    /// <summary>The section of the store with its free gifts.</summary>
    private const string GIFTS = "daily";

    private IEnumerable<Terms> All => shop.All.Select(goods => goods.Terms);

    /// <summary>The sections of each offer that has several.</summary>
    private IEnumerable<IGrouping<string, Terms>> Offers =>
        All.Where(terms => terms.Multi_Offer_Id.Length > 0).GroupBy(terms => terms.Multi_Offer_Id);

    /// <param name="lastLevel">The highest level that anybody reaches.</param>
    public IEnumerable<Func<IEnumerable<string>>> ListChecks(int lastLevel) =>
        [() => FindProblems(lastLevel), FindDoubled, FindLocked, FindStrays, FindLonelyChoices, FindEmptyMarkets];

    private IEnumerable<string> FindProblems(int lastLevel) =>
        from goods in shop.All
        let problem = FindProblem(goods, lastLevel)
        where problem != null
        select $"store.json, {goods.Terms.Id}: {problem}";

    private IEnumerable<string> FindEmptyMarkets() =>
        from market in events.All.OfType<Market>()
        where calendar.Ids.Contains(market.Id) && !All.Any(terms => terms.Price.ContainsKey(market.Currency))
        select $"store.json: Nothing is sold for \"{market.Currency}\", so the market \"{market.Id}\" never opens";

    private string? FindProblem(Goods goods, int lastLevel) => FindProblem(goods.Terms, lastLevel)
        ?? FindDiscountProblem(goods)
        ?? (goods.Terms.Unblock_Items.Except(
            All.Where(other => other.Multi_Offer_Id == goods.Terms.Multi_Offer_Id).Select(other => other.Section_Id)).ToArray()
            is [var missing, ..] ? $"The section {missing}, which it opens, doesn't exist" : null)
        ?? FindTimeProblem(goods)
        ?? (profits.Find(goods.Terms) is { } code ? $"It can be bought without end, and brings more \"{code}\" than it costs" : null)
        ?? FindPriceProblem(goods.Terms);

    private string? FindProblem(Terms terms, int lastLevel) =>
        terms.Start_Time >= terms.End_Time ? "It ends before it begins"
        : terms.Level > lastLevel ? $"Nobody reaches level {terms.Level}"
        : terms.Chain_Id.Length > 0 && !terms.IsInChain ? $"Goods of the type \"{terms.Type}\" wait for no others, so its \"chain_id\" does nothing"
        : terms is { IsLink: false, Is_Ad: false, HasEnd: false, Limits.Usages_Before_Cooldown: 0 }
            && (terms.Is_Task || terms.Price.Values.FirstOrDefault() == 0) && !IsForMishap(terms)
            ? "It costs nothing, and can be had without end"
        : terms.Price.Count > 1 ? "Only the first price counts"
        : terms.Limits is { Availability: < 0 } or { Cooldown: < 0 } or { Usages_Before_Cooldown: < 0 } ? "No limit is below 0"
        : terms is { Is_Task: true, Limits.Task_Effort: < 1 } ? "Its task has no \"task_effort\", and is done from the start"
        : terms is { Is_Blocker: false, Choice_Group.Length: > 0 }
            ? "Players can also have the others of its \"choice_group\". To choose between them, each needs \"is_blocker\": true"
        : terms is { Is_Blocker: false, Unblock_Items.Count: > 0 }
            ? "The sections in its \"unblock_items\" are open from the start. To wait for it, they need its \"is_blocker\": true"
        : terms.Missions.Count > 0 && !OfferPopups.HasBar(terms.Popup_Name) ? $"Its missions bring nothing, because \"{terms.Popup_Name}\" has no bar"
        : null;

    /// <summary>Whether players can have the goods only once after each lost duel or steal.</summary>
    private bool IsForMishap(Terms terms) => terms.Id == NewsFeed.BUY_BACK
        || (terms.prize_bundle.LegacyID() is { Length: > 0 } id && catalog.PartsOf(catalog[id]).Any(part => part.ItemClass == Duel.SAVED_STREAK));

    /// <summary>Finds prices that are missing, or in the wrong currency.</summary>
    private string? FindPriceProblem(Terms terms)
    {
        if (terms.Is_Ad || terms.Is_Task || terms.IsLink || terms.Is_Grand_Prize || terms.IsForMoney)
            return null;
        if (terms.Price.Count == 0)
            return IsGift(terms) ? null : "Without a \"price\", it is free. If that is meant, its price is { \"GM\": 0 }";
        if (terms.Price.Values.First() == 0)
            return null;

        string code = terms.Price.Keys.First();
        if (worth.IsMeantInGems(terms))
            return $"It costs less than a tenth of its worth. Is the price in \"{Currencies.GEMS}\", and not in \"{code}\"?";
        if (code != Currencies.COINS && worth.FindFewCoins(terms) is > 0 and var coins)
            return FormattableString.Invariant(
                $"It brings {coins} coins on every level. With \"vcmultipliers_id\": \"{Prizes.BY_PURCHASE}\", they are as many coin values");
        return events.All.OfType<Market>().Any(market => market.Id == terms.Event) && events.All.OfType<Market>().FirstOrDefault(
            market => market.Id != terms.Event && market.Currency == code) is { } other
            ? $"Players have no \"{code}\" in \"{terms.Event}\", because only \"{other.Id}\" brings that" : null;
    }

    /// <summary>
    /// Whether goods without a price are plainly a gift: in the store's section for these, and where players choose between sections.
    /// </summary>
    private bool IsGift(Terms terms) => IsForMishap(terms) || terms.Choice_Group.Length > 0
        || (terms.IsOfStore && catalog[terms.Bundle_Id].Tags.FirstOrDefault() == GIFTS)
        || All.Any(other => other.Choice_Group.Length > 0 && other.Multi_Offer_Id == terms.Multi_Offer_Id
            && other.Unblock_Items.Contains(terms.Section_Id));

    private string? FindDiscountProblem(Goods goods)
    {
        if (goods.CustomData["item_id_before_discount"]?.ToString() is not { Length: > 0 } id)
            return null;
        if (All.FirstOrDefault(other => other.Id == id) is not { } usual)
            return $"There are no goods \"{id}\" that it could be cheaper than{Spelling.Suggest(id, All.Select(other => other.Id))}";

        (string code, long price) = goods.Terms.Price.FirstOrDefault();
        return price > usual.Price.GetValueOrDefault(code ?? "", price) ? $"It is said to be cheaper than \"{id}\", and costs more" : null;
    }

    /// <summary>The game counts each player's own time for an offer, and shows it on the offer's badge, which one of its sections has.</summary>
    private string? FindTimeProblem(Goods goods)
    {
        JsonObject offer = goods.Copy();
        return !IsSet(offer, "time_limited") ? null
            : !int.TryParse($"{offer["timer_seconds"]}", out int seconds) || seconds < 1 ? "It is \"time_limited\", and has no \"timer_seconds\""
            : !shop.All.Where(other => other == goods || IsBeside(other.Terms, goods.Terms)).Select(other => other.Copy())
                .Any(section => IsSet(section, "has_badge") && IsSet(section, "time_limited"))
                ? "It is \"time_limited\", and its time never begins, because it has no badge (\"has_badge\")"
            : null;
    }

    private static bool IsSet(JsonObject offer, string field) => $"{offer[field]}" == "true";

    private static bool IsBeside(Terms one, Terms other) => one.Multi_Offer_Id.Length > 0 && one.Multi_Offer_Id == other.Multi_Offer_Id;

    /// <summary>Finds sections at one place of an offer. Only one of them could be reached.</summary>
    private IEnumerable<string> FindDoubled() => Offers.SelectMany(offer => offer.GroupBy(terms => terms.Section_Id)).Where(same => same.Count() > 1)
        .Select(same => $"store.json, {same.Last().Id}: Its \"section_id\" is also that of \"{same.First().Id}\"");

    /// <summary>
    /// Finds sections that wait for each other. Each opens after all that name it; where players choose between some of these, one is enough.
    /// </summary>
    private IEnumerable<string> FindLocked() => Offers.SelectMany(offer =>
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

    /// <summary>Finds choices that have lost their other sections by a misspelt id. Of two such sections, one is enough to say.</summary>
    private IEnumerable<string> FindLonelyChoices() =>
        from offer in Offers
        let choices = offer.Where(terms => terms.Choice_Group.Length > 0).ToLookup(terms => terms.Choice_Group)
        from lonely in choices.Where(choice => choice.Count() == 1).Take(1)
        let meant = Spelling.FindNear(lonely.Key, choices.Select(choice => choice.Key).Except([lonely.Key]))
        where meant != null
        select $"store.json, {lonely.Single().Id}: Nothing else has the \"choice_group\" \"{lonely.Key}\". Is it \"{meant}\"?";

    /// <summary>Finds sections and links of chains that have lost the others by a misspelt id.</summary>
    private IEnumerable<string> FindStrays()
    {
        IGrouping<string, Terms>[] offers = [.. Offers], whole = [.. offers.Where(offer => offer.Count() > 1)],
            chains = [.. All.Where(terms => terms.IsInChain).GroupBy(terms => terms.Chain_Id)];
        foreach (IGrouping<string, Terms> offer in offers)
        {
            string? meant = FindMeant(offer, whole, terms => terms.Section_Id);
            if (meant != null || offer.All(section => section.Is_Grand_Prize))
                yield return $"store.json, {offer.First().Id}: No other section has the \"multi_offer_id\" \"{offer.Key}\""
                    + (meant != null ? $". Is it \"{meant}\"?" : ", so it is given away");
        }

        foreach (IGrouping<string, Terms> chain in chains.Where(chain => chain.All(terms => terms.Chain_Index > 0)))
        {
            if (FindMeant(chain, chains, terms => terms.Chain_Index) is { } meant)
                yield return $"store.json, {chain.First().Id}: Nothing else has the \"chain_id\" \"{chain.Key}\". Is it \"{meant}\"?";
        }
    }

    /// <summary>Returns the id of a similar group in which the place of this group's only member is free. Null if it seems to be right.</summary>
    private static string? FindMeant(IGrouping<string, Terms> group, IGrouping<string, Terms>[] all, Func<Terms, int> placeOf) =>
        group.Count() > 1 ? null : Spelling.FindNear(group.Key, all
            .Where(other => other.Key != group.Key && other.Select(placeOf).Append(placeOf(group.Single())).Order().ToArray() is var places
                && places.SequenceEqual(Enumerable.Range(places[0], other.Count() + 1)))
            .Select(other => other.Key));
}
