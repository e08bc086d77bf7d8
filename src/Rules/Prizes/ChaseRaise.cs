namespace Kestrane.Rules;

/// <summary>How much a completed chase raises the prize for the whole album.</summary>
public sealed record ChaseRaise(float Multiplier, IReadOnlyList<string> Currencies);
