namespace Kestrane.Server;

/// <summary>A set of cards. Collecting all of them completes it.</summary>
/// <param name="Number">The set's number, which is the same in each season.</param>
internal sealed record CardSet(string Id, int Number, string Name, bool IsOfChase, IReadOnlyList<Card> Cards);
