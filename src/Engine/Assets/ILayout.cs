namespace Kestrane.Engine;

/// <summary>
/// A layout for whoever only knows the base class of its view: the layout of a task offer is also one of an offer.
/// Templates are loaded as this.
/// </summary>
public interface ILayout<out TView> where TView : Component
{
    TView Create(Transform parent);

    /// <summary>Without a parent, at the top of the scene.</summary>
    internal TView Create(Scene scene, Transform? parent);
}
