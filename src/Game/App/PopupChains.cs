using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Which popups may follow which moment of the game, as their predicates say with <see cref="FollowsAttribute"/>.</summary>
internal static class PopupChains
{
    public static IReadOnlyList<PopupEvent> Of(IEnumerable<Type> predicates) =>
    [
        .. from predicate in predicates
           from follows in predicate.GetCustomAttributes<FollowsAttribute>()
           orderby follows.Place, predicate.Name
           group (Name: predicate.FullName!, follows.After) by follows.Moment into chain
           select new PopupEvent(chain.Key, chain.Max(entry => entry.After), [.. chain.Select(entry => entry.Name)])
    ];
}
