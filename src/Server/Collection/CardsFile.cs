namespace Kestrane.Server;

/// <summary>All cards, and the rules by which players get them; the file "cards".</summary>
internal sealed record CardsFile(
    int ChaseSets, List<CardsFile.SetPlan> Sets, double OnPillars, Dictionary<string, int> Packs, Dictionary<int, double> Odds,
    Dictionary<int, double> ChaseOdds, Dictionary<int, Dictionary<string, uint>> Alone, int Jokers, int ChaseCards, int NewCards,
    Dictionary<string, int> DullPacks, CardsFile.TradingPlan Trading)
{
    /// <summary>Checks the file, and returns it.</summary>
    /// <exception cref="InvalidDataException">An entry is missing, and logins, turns or packs would fail for it.</exception>
    public CardsFile Checked()
    {
        if (Sets.Find(set => set.Rarities.Count < set.Cards.Count || set.Pictures?.Count < set.Cards.Count) is { } set)
            throw new InvalidDataException($"Each card of \"{set.Name}\" needs a rarity, and a picture if others have one");

        if (Sets.Find(set => set.Cards.Count == 0) is { } empty)
            throw new InvalidDataException($"\"{empty.Name}\" has no cards");

        if (ChaseSets < 0 || ChaseSets >= Sets.Count)
            throw new InvalidDataException("The chase has some of the sets, and not all");
        if (new[] { Odds, ChaseOdds }.Any(odds => odds.Values.Sum() <= 0 || odds.Values.Min() < 0))
            throw new InvalidDataException("Some rarity has odds, and none has less than 0");

        int[] ofAlbum = [.. Sets.SkipLast(ChaseSets).SelectMany(set => set.Rarities)],
            ofChase = [.. Sets.TakeLast(ChaseSets).SelectMany(set => set.Rarities)];
        int[] unknown =
        [
            .. ofAlbum.Except(Odds.Keys), .. ofChase.Except(ChaseOdds.Keys), .. ofAlbum.Concat(ofChase).Except(Alone.Keys),
            .. Trading.Rarities.Except(Trading.DaysToFind.Keys),
        ];
        if (unknown.Length > 0)
            throw new InvalidDataException(
                $"The rarity {unknown[0]} needs odds, something that it brings \"alone\", and \"daysToFind\" if it's traded");

        if (Packs.Values.Any(cards => cards < 1) || Trading.ShortestThought > Trading.LongestThought)
            throw new InvalidDataException("Each of the \"packs\" holds a card, and no \"shortestThought\" is longer than the longest");
        if (Trading.Days < 1)
            throw new InvalidDataException("Friends have at least one of the \"days\" to take a card that is sent to them");

        return Packs.Keys.Except(DullPacks.Keys).FirstOrDefault() is { } pack
            ? throw new InvalidDataException($"\"{pack}\" isn't among the \"dullPacks\"") : this;
    }

    /// <summary>The percentage of cards with this card's rarity.</summary>
    public double OddsOf(Card card) => (card.IsOfChase ? ChaseOdds : Odds)[card.Rarity];

    /// <param name="Pictures">The cards' pictures. If null, each card has the picture that is named after its place.</param>
    internal sealed record SetPlan(string Name, List<int> Rarities, List<string> Cards, List<string>? Pictures = null);

    internal sealed record TradingPlan(
        List<int> Rarities, int SentADay, int Days, Dictionary<int, int> DaysToFind, int ShortestThought, int LongestThought, int CopiesToAskFor);
}
