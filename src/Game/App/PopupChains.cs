using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Finds out which popups may follow which moment of the game. Their predicates declare it with <see cref="FollowsAttribute"/> and
/// <see cref="FollowsTriggersAttribute"/>.
/// </summary>
internal static class PopupChains
{
    public static IReadOnlyList<PopupEvent> Of(IReadOnlyCollection<Type> predicates) =>
        [.. Enum.GetValues<EventType>().Where(moment => moment != EventType.None).Select(moment => Of(moment, predicates))];

    private static PopupEvent Of(EventType moment, IReadOnlyCollection<Type> predicates)
    {
        FollowsAttribute[] follows = [.. predicates.SelectMany(predicate => FindMoment(predicate, moment))];
        IEnumerable<Type> chain = predicates.Where(predicate =>
            FindMoment(predicate, moment).Any() || predicate.GetCustomAttribute<FollowsTriggersAttribute>() != null);
        return new PopupEvent(
            moment, follows.Select(each => each.After).DefaultIfEmpty().Max(),
            [.. PopupOrder.Sort(moment, chain.OrderBy(predicate => predicate.Name, StringComparer.Ordinal))
                .Select(predicate => predicate.FullName!)]);
    }

    private static IEnumerable<FollowsAttribute> FindMoment(Type predicate, EventType moment) =>
        predicate.GetCustomAttributes<FollowsAttribute>().Where(follows => follows.Moment == moment);
}
