/*
 * Builds HTML tables of chances from the wheels, games, events and card rules, and puts them into
 * two pages. Fill picks DescribeGames or DescribeCards by the page's name; both turn their rows
 * into markup through Table, the first by way of Section. No result is kept between calls, so each
 * call works out the odds and reads the page's file again. FindProblems looks at the same two
 * pages, but only for their file and the place for the odds.
 */
using System.Globalization;
using System.Net;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Tells players how likely prizes and cards are. The odds come from the content, and take the place of "{odds}" in its pages. Content without
/// such a page has the server's own.
/// </summary>
internal sealed class OddsPages(
    Content content, Catalog catalog, Wheels wheels, GuessingGames games, CardBook cards, TimedEvents events, EventCalendar calendar)
{
    public const string FOLDER = "pages";
    /// <summary>
    /// The names are compared exactly, in Fill as in FindProblems, and PLACE has to stand in a page
    /// letter for letter.
    /// </summary>
    private const string GAMES = "odds.html", CARDS = "cards.html", PLACE = "{odds}";

    /// <summary>How prizes name their coins, which grow with the player's level.</summary>
    private static readonly Dictionary<string, string> coins = new()
    {
        [Prizes.BY_LEVEL] = "coin values of your island",
        [Prizes.BY_PURCHASE] = "coin values of your island",
        [Prizes.BY_ISLAND] = "thousandths of your island's price",
    };

    /// <summary>
    /// Coins are missing here because their name depends on the multipliers; NameOf looks them up
    /// in the other table. A code in neither table is taken for the currency of an event.
    /// </summary>
    private static readonly Dictionary<string, string> currencies = new()
    {
        [Currencies.STEPS] = "energy",
        [Currencies.GEMS] = "gems",
        [Currencies.STARS] = "stars",
        [Currencies.BLUE_STARS] = "card stars",
    };

    /// <summary>Returns the page with the odds in it; null for all other pages.</summary>
    public string? Fill(string page)
    {
        // Null marks a page that has no odds, so no file is read for it.
        string? odds = page switch { GAMES => DescribeGames(), CARDS => DescribeCards(), _ => null };
        // A page of the content that lacks PLACE comes back unchanged, without odds; FindProblems
        // reports that case.
        return odds == null ? null : Read(Has(page) ? content : new Content(ServerOptions.OwnContent), page).Replace(PLACE, odds);
    }

    /// <summary>Returns the pages of the content that don't say the odds.</summary>
    public IEnumerable<string> FindProblems() => from page in (string[])[GAMES, CARDS]
                                                 let isThere = Has(page)
                                                 where !isThere || !Read(content, page).Contains(PLACE)
                                                 select isThere
                                                     ? $"{FOLDER}/{page}: Players see no odds, because {PLACE} doesn't stand where they belong"
                                                     : $"{FOLDER}/{page}: It is missing, so the server's own page is shown";

    private bool Has(string page) => content.FindAll(FOLDER).Any(file => file.Name == page);

    private static string Read(Content from, string page) => File.ReadAllText(from.Find(FOLDER, page));

    /// <summary>
    /// A slice's Chance is a weight, not a percentage: with weights 1 and 3, the slices get 25% and
    /// 75%. Levels and phases count from 0, so ChanceOn(0) stands in the row "Round 1", and the
    /// second chance of a hunt in "part 2". Hunts appear only if the calendar has them.
    /// </summary>
    private string DescribeGames() => string.Concat(
    [
        .. wheels.All.Values.Select(wheel => Section(
            wheel.Title, "Each ticket turns the wheel once. Every turn has the same chances, whatever came before.",
            wheel.Slices.Select(slice => (Describe(slice, wheel.MultipliersId), slice.Chance / wheel.Slices.Sum(other => other.Chance))))),
        "<p>A coin value is what one coin in a gap is worth on your island.</p>",
        .. games.All.Values.Select(game => Section(
            (game.IsOfHats ? "Hat trick" : "Sprout or sun?") + (game.IsVip ? " on the golden stage" : ""),
            "This is how often a guess is right. "
                + (game.IsOfHats ? "Another guess in the same round has the same chances." : "If you have the coin turned over, it always is."),
            game.Levels.Select((_, level) => ($"Round {level + 1}", game.ChanceOn(level))))),
        .. events.All.OfType<TreasureEvent>().Where(hunt => calendar.Ids.Contains(hunt.Id)).Select(hunt => Section(
            hunt.Title,
            "This is how often a place that you open hides the treasure. In the last one it lies for sure, and on the first level also where you use "
                + "your last tool.",
            hunt.Chances.Select((chance, phase) => (phase == 0 ? "Each place" : $"The same in part {phase + 1}", chance)))),
    ]);

    private string DescribeCards()
    {
        CardsFile rules = cards.Rules;
        // Without a chase in the calendar, this second table stays empty, and that is what leaves
        // out its column and its sentence below.
        Dictionary<int, double> album = Share(cards.AlbumOf(season: 0), rules.Odds),
            chase = events.All.OfType<Chase>().Any(chase => calendar.Ids.Contains(chase.Id)) ? Share(cards.ChaseOf(season: 0), rules.ChaseOdds) : [];
        // The value in DullPacks is how many packs may pass without a needed card: 3 gives "at
        // least in 1 of 4 packs", and 0 gives "in each pack". A pack that the catalog doesn't know
        // is shown by its id.
        var packs = rules.Packs.Select(pack => (string[])
        [
            catalog.Has(pack.Key) ? catalog[pack.Key].DisplayName : pack.Key, $"{pack.Value}",
            rules.DullPacks[pack.Key] is > 0 and var dull ? $"at least in 1 of {dull + 1} packs" : "in each pack",
        ]);
        // The rarities of both tables are joined, so one that only the album or only the chase has
        // gets 0% in the other column. The third cell has the same condition as the third heading
        // below; change both together, or the columns no longer match.
        var rarities = album.Keys.Union(chase.Keys).Order().Select(rarity => (string[])
        [
            $"{rarity} star{(rarity == 1 ? "" : "s")}", Percent(album.GetValueOrDefault(rarity)),
            .. chase.Count > 0 ? [Percent(chase.GetValueOrDefault(rarity))] : (string[])[],
        ]);
        return Table(packs.Prepend(["", "Cards", "One that you still need"]))
            + "<p>Each card is drawn on its own:</p>"
            + Table(rarities.Prepend(["", "Album", .. chase.Count > 0 ? ["New cards"] : (string[])[]]))
            + "<p>All cards with the same number of stars are equally likely. "
            + $"But {rules.NewCards} of 100 are surely new to you, as long as you still need one with that many stars.</p>"
            + (chase.Count > 0 ? $"<p>While the album has room for new cards, {rules.ChaseCards} of 100 cards belong to them.</p>" : "")
            + $"<p>{rules.Jokers}% of all cards are jokers.</p>";
    }

    /// <summary>Returns the part of each rarity among the cards of some sets.</summary>
    private static Dictionary<int, double> Share(IEnumerable<CardSet> sets, Dictionary<int, double> odds)
    {
        // Distinct matters here: the odds belong to a rarity, however many cards have it, and a
        // repeated one would be counted twice in the sum and fail as a key.
        int[] rarities = [.. sets.SelectMany(set => set.Cards).Select(card => card.Rarity).Distinct()];
        // Scales the odds to the rarities that occur, so that they add up to 100%. With odds of
        // 60, 30 and 10, and no card of the third rarity, the others get 60/90 and 30/90, shown as
        // 66.67% and 33.33%. A rarity without odds throws.
        return rarities.ToDictionary(rarity => rarity, rarity => odds[rarity] / rarities.Sum(other => odds[other]));
    }

    /// <summary>
    /// A slice can give several amounts and an item, which are joined as in "1,500 gems and" the
    /// item's name.
    /// </summary>
    private string Describe(WheelPlan.Slice slice, string multipliers) => string.Join(
        " and ",
        slice.Gives.Select(amount => string.Create(CultureInfo.InvariantCulture, $"{amount.Value:N0} {NameOf(amount.Key, multipliers)}"))
            .Concat(slice.Item.Length > 0 ? [catalog[slice.Item].DisplayName] : []));

    /// <summary>
    /// An event's currency becomes "for" and the event's title, after the amount. If no event owns
    /// the code, or its config has no title, "an event" stands there.
    /// </summary>
    private string NameOf(string code, string multipliers) => code == Currencies.COINS ? coins.GetValueOrDefault(multipliers, "coins or more")
        : currencies.GetValueOrDefault(code)
            ?? $"for {events.All.FirstOrDefault(known => known.OwnCurrencies.Contains(code))?.Template["config"]?["title"] ?? "an event"}";

    /// <summary>
    /// The title and the cells are encoded, but the text goes in as it is, so it has to be valid
    /// HTML already.
    /// </summary>
    private static string Section(string title, string text, IEnumerable<(string Name, double Chance)> chances) =>
        $"<h2>{WebUtility.HtmlEncode(title)}</h2><p>{text}</p>{Table(chances.Select(row => (string[])[row.Name, Percent(row.Chance)]))}";

    private static string Table(IEnumerable<string[]> rows) => "<table>"
        + string.Concat(rows.Select(row => $"<tr>{string.Concat(row.Select(cell => $"<td>{WebUtility.HtmlEncode(cell)}</td>"))}</tr>"))
        + "</table>";

    /// <summary>
    /// Takes a part of 1 and keeps at most two decimals: 0.125 becomes "12.5%", and anything below
    /// 0.00005 is shown as "0%".
    /// </summary>
    private static string Percent(double part) => string.Create(CultureInfo.InvariantCulture, $"{part * 100:0.##}%");
}
