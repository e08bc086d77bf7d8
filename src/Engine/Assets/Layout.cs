namespace Kestrane.Engine;

/// <summary>
/// Builds a view as often as it is asked to: it is also the template of a row, a badge or a pooled effect.
/// The first steps of the components run when all is built and every field is filled.
/// </summary>
public abstract class Layout<TView> : ILayout<TView> where TView : Component, new()
{
    public TView Create(Transform parent) => throw null!;
}
