namespace Kestrane.Server;

/// <summary>All cards, and how they come to players; see the file "cards".</summary>
internal sealed record CardsFile(
    int ChaseSets, List<CardsFile.SetPlan> Sets, double OnPillars, Dictionary<string, int> Packs, Dictionary<int, double> Odds,
    Dictionary<int, double> ChaseOdds, Dictionary<int, Dictionary<string, uint>> Alone, int Jokers, int ChaseCards, int NewCards, Dictionary<string, int> DullPacks, CardsFile.TradingPlan Trading)
{
    /// <summary>How many of a hundred cards are as rare as this one.</summary>
    public double OddsOf(Card card) => (card.IsOfChase ? ChaseOdds : Odds)[card.Rarity];

    /// <param name="Pictures">Usually each card has one that is called after its place.</param>
    internal sealed record SetPlan(string Name, List<int> Rarities, List<string> Cards, List<string>? Pictures = null);

    internal sealed record TradingPlan(
        List<int> Rarities, int SentADay, int Days, Dictionary<int, int> DaysToFind, int ShortestThought, int LongestThought, int CopiesToAskFor);
}
