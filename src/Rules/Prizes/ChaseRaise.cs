namespace Kestrane.Rules;

/// <summary>How much completed chases raise the prize for the whole album.</summary>
/// <param name="Multiplier">What becomes of each amount in these currencies.</param>
public sealed record ChaseRaise(float Multiplier, IReadOnlyList<string> Currencies)
{
    /// <summary>Adds another chase. Each adds the same part of the prize, whatever the others have added.</summary>
    public ChaseRaise And(ChaseRaise other) => new(Multiplier + other.Multiplier - 1f, [.. Currencies.Union(other.Currencies)]);
}
