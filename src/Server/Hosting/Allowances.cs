using System.Collections.Concurrent;

namespace Kestrane.Server;

/// <summary>Gives each caller an <see cref="Allowance"/> of their own.</summary>
internal sealed class Allowances(int most, TimeSpan pace, TimeProvider clock)
{
    /// <summary>From this number on, those that are unused again are forgotten.</summary>
    private const int MANY = 10_000;

    private readonly ConcurrentDictionary<string, Allowance> all = [];

    public Allowance Of(string caller)
    {
        if (all.TryGetValue(caller, out Allowance? known))
            return known;

        foreach ((string other, _) in all.Count < MANY ? [] : all.Where(each => each.Value.IsUnused))
            all.TryRemove(other, out _);
        return all.GetOrAdd(caller, _ => new Allowance(most, pace, clock));
    }
}
