namespace Kestrane.Server;

/// <summary>All cards, and how they come to players; see the file "cards".</summary>
internal sealed record CardsFile(
    List<int> Rarities, int ChaseSets, List<CardsFile.SetPlan> Sets, double OnPillars, Dictionary<string, int> Packs,
    Dictionary<int, int> Odds, int Jokers, int ChaseCards, int NewCards, CardsFile.TradingPlan Trading)
{
    internal sealed record SetPlan(string Name, List<string> Cards);

    internal sealed record TradingPlan(
        List<int> Rarities, int SentADay, int Days, int GiftsADay, int ShortestThought, int LongestThought, int CopiesToAskFor);
}
