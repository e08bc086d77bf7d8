namespace Kestrane.Ombrix;

/// <summary>Finds the game's predicates by name.</summary>
public abstract class PredicateManager
{
    public abstract IReadOnlyList<Type> GetAvailableTypes();
    public abstract PredicateRender? GetPredicate(string type);
}
