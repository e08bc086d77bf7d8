namespace Jorn.Containers;

public enum Lifetime
{
    /// <summary>A new object each time.</summary>
    Transient,

    /// <summary>One object, made when it is first asked for.</summary>
    Singleton
}
