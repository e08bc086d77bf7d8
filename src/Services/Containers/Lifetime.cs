namespace Jorn.Containers;

public enum Lifetime
{
    /// <summary>A new object for each request.</summary>
    Transient,

    /// <summary>A single object, created on the first request.</summary>
    Singleton
}
