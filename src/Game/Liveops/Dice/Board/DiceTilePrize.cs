namespace Kestrane.Ombrix;

/// <summary>What a tile shows: currencies by their codes, as many as the present bet brings.</summary>
public sealed record DiceTilePrize(IReadOnlyDictionary<string, long> Rewards)
{
    /// <summary>Several together are a gift.</summary>
    internal string Picture => Rewards.Count switch { 0 => "", 1 => Rewards.Keys.First(), _ => "gift" };
    internal long Amount => Rewards.Count == 1 ? Rewards.Values.First() : 0;
}
