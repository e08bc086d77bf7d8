namespace Kestrane.Ombrix;

/// <summary>Knows the predicates of the game by their names.</summary>
public abstract class PredicateManager
{
    public abstract IReadOnlyList<Type> GetAvailableTypes();
    public abstract PredicateRender? GetPredicate(string type);
}
