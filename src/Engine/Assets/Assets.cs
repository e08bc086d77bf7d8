namespace Kestrane.Engine;

/// <summary>Everything that has a name: pictures, sounds, layouts, settings.</summary>
public sealed class Assets
{
    /// <summary>Never fails: a missing asset, or one of another kind, is logged and answered with null at once.</summary>
    public Asset<T> Load<T>(string name) where T : class => throw null!;

    /// <summary>At once and for good, for the fields that a layout fills. A missing one is logged, and is empty.</summary>
    public Picture GetPicture(string name) => throw null!;
    public Sound GetSound(string name) => throw null!;
    public IReadOnlyList<string> NamesWithLabel(string label) => throw null!;
}
