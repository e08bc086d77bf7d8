namespace Kestrane.Server;

/// <summary>Cards that belong together.</summary>
/// <param name="Number">The same in each season.</param>
internal sealed record CardSet(string Id, int Number, string Name, bool IsOfChase, IReadOnlyList<Card> Cards);
