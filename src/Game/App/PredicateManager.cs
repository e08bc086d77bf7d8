using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

internal sealed class PredicateManager(IReadOnlyList<PredicateRender> predicates) : Ombrix.PredicateManager
{
    public override IReadOnlyList<Type> GetAvailableTypes() => [.. predicates.Select(predicate => predicate.GetType())];

    public override PredicateRender? GetPredicate(string type) =>
        predicates.FirstOrDefault(predicate => predicate.GetType().FullName == type);
}
