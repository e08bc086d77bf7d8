using System.Collections.Concurrent;
using System.Globalization;
using System.Text.Json;

namespace Kestrane.Server;

/// <summary>
/// Makes the cards of all seasons. Each season's cards have their own ids; with the old ids, a new album would be complete at once. A set's
/// id ends in the season's number and the set's.
/// </summary>
internal sealed class CardBook(Content content)
{
    /// <summary>The beginning of all cards' ids.</summary>
    public const string CARD = "card_";
    private const string SET = "set_", BUNDLE = "_bundle";

    /// <summary>The last two digits of a set's id are the set's number.</summary>
    private const int SETS = 100;

    /// <summary>After this many seasons, the numbers start again.</summary>
    private const int SEASONS = 1000;

    private static readonly CatalogBundle nothing = new([], new Dictionary<string, uint>());
    private static readonly string[] tags = ["Collectable", "Pillar"];

    private readonly CardsFile file = Read(content);
    private readonly ConcurrentDictionary<int, Season> seasons = new();

    public CardsFile Rules => file;

    public Card Joker { get; } = new(Card.JOKER_ID, "Joker", 1, "Joker", 5, Card.JOKER, "joker");

    /// <param name="season">The season's number. <see cref="CardSeasons"/> knows that of a player's album.</param>
    public IEnumerable<CardSet> AlbumOf(int season) => SeasonOf(season).Sets.Where(set => !set.IsOfChase);

    public IEnumerable<CardSet> ChaseOf(int season) => SeasonOf(season).Sets.Where(set => set.IsOfChase);

    public IEnumerable<CardSet> AllOf(int season) => SeasonOf(season).Sets;

    public Card? Find(string? id) => id == Card.JOKER_ID ? Joker
        : id != null && id.StartsWith(CARD, StringComparison.Ordinal) ? Numbered(id[CARD.Length..].Split('_')[0])?.Cards.GetValueOrDefault(id) : null;

    public CardSet? FindSet(string id) =>
        id.StartsWith(SET, StringComparison.Ordinal) ? Numbered(id[SET.Length..])?.Sets.Find(set => set.Id == id) : null;

    /// <summary>The season to which a set belongs, by its id.</summary>
    public static int SeasonOf(string set) => int.Parse(set[SET.Length..], CultureInfo.InvariantCulture) / SETS - 1;

    /// <summary>Whether a card belongs to that season, by its id.</summary>
    public static bool IsOf(int season, string card) => card.Split('_') is [_, { Length: > 2 } set, _] && set[..^2] == $"{NumberOf(season)}";

    /// <summary>The card that a pillar has revealed.</summary>
    public Card? OnPillar(string? found) => found != null && found.EndsWith(BUNDLE, StringComparison.Ordinal) ? Find(found[..^BUNDLE.Length]) : null;

    /// <summary>The card in the same place of another season's album.</summary>
    public Card Twin(Card card, int season) => SeasonOf(season).Cards[$"{CARD}{NumberOf(season)}{card.SetId[^2..]}_{card.Place}"];

    /// <summary>The catalog entry of a card, a set, or a pillar with a card.</summary>
    public CatalogItem? Describe(string id) => (Find(id) ?? OnPillar(id)) is { IsJoker: false } card
        ? id == card.Id ? Item(card) : Pillar(card)
        : FindSet(id) is { } found ? Item(found) : null;

    /// <summary>The currencies that a new card brings when it doesn't come from a pack.</summary>
    public IReadOnlyDictionary<string, uint> Treasure(Card card) => file.Alone[card.Rarity];

    public IEnumerable<CatalogItem> Describe(IEnumerable<CardSet> sets) =>
        sets.SelectMany(set => set.Cards.SelectMany(card => (CatalogItem[])[Item(card), Pillar(card)]).Prepend(Item(set)));

    /// <summary>A ticket whose pack isn't in the file opens the server's own pack, or a single card. Players may have paid for it.</summary>
    private static CardsFile Read(Content content)
    {
        CardsFile file = content.Get<CardsFile>("cards").Checked();
        foreach (CatalogFile.Item ticket in content.Get<CatalogFile>("catalog").Items.Where(item => item.Class == CardPacks.TICKET))
        {
            if (ticket.Data?.TryGetProperty("PackId", out JsonElement named) != true || $"{named}" is var pack && file.Packs.ContainsKey(pack))
                continue;

            content.LeaveOut($"cards.json: There is no pack for the ticket \"{ticket.Id}\"{Spelling.Suggest(pack, file.Packs.Keys)}");
            int cards = content.GetSpare<CardsFile>("cards")!.Packs.GetValueOrDefault(pack, 1);
            file = file with { Packs = new(file.Packs) { [pack] = cards }, DullPacks = new(file.DullPacks) { [pack] = 0 } };
        }

        return file;
    }

    private static CatalogItem Item(CardSet set) => new(set.Id, set.IsOfChase ? "MidChaseCardSet" : "SeasonalCardSet", set.Name, null, [], nothing);

    private static CatalogItem Item(Card card) => new(card.Id, card.Class, card.Name, null, [], nothing);

    /// <summary>The catalog entry of a pillar with the card. All such pillars look the same on a reel.</summary>
    private CatalogItem Pillar(Card card) => new(
        card.BundleId, card.IsOfChase ? "CardBundle_midchase" : "CardBundle_seasonal", "Card", Json.Write(new { CardId = card.Id }), tags,
        new CatalogBundle([], Treasure(card)));

    private static int NumberOf(int season) => (season % SEASONS + SEASONS + 1) % SEASONS;

    private Season SeasonOf(int season) => seasons.GetOrAdd(NumberOf(season), Make);

    /// <param name="set">The digits of a set's id.</param>
    private Season? Numbered(string set) =>
        set.Length > 2 && int.TryParse(set, NumberStyles.None, CultureInfo.InvariantCulture, out int number)
        && number / SETS is < SEASONS and var season
            ? seasons.GetOrAdd(season, Make) : null;

    private Season Make(int season) => new([.. file.Sets.Select((plan, index) => Make(season, plan, index + 1))]);

    private CardSet Make(int season, CardsFile.SetPlan plan, int number)
    {
        string digits = string.Create(CultureInfo.InvariantCulture, $"{season}{number:00}");
        bool isOfChase = number > file.Sets.Count - file.ChaseSets;
        return new CardSet(SET + digits, number, plan.Name, isOfChase,
        [
            .. plan.Cards.Select((name, index) => new Card(
                $"{CARD}{digits}_{index + 1}", SET + digits, index + 1, name, plan.Rarities[index], isOfChase ? Card.CHASE : Card.SEASONAL,
                plan.Pictures?[index] ?? $"Cards/card_{number}_{index + 1}")),
        ]);
    }

    private sealed record Season(List<CardSet> Sets)
    {
        public Dictionary<string, Card> Cards { get; } = Sets.SelectMany(set => set.Cards).ToDictionary(card => card.Id);
    }
}
