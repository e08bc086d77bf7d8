namespace Kestrane.Engine;

/// <summary>
/// A layout seen as one for a base class of its view: the layout of a task offer is also one of an offer. Templates are loaded as this.
/// </summary>
public interface ILayout<out TView> where TView : Component
{
    TView Create(Transform parent);

    /// <summary>Creates the view below a parent, or at the top of the scene if that is null.</summary>
    internal TView Create(Scene scene, Transform? parent);
}
