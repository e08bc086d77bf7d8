namespace Kestrane.Engine;

/// <summary>
/// A layout of a view of that class, or of a derived one: the layout of a task offer can be used as that of an offer. Templates are loaded
/// by this interface.
/// </summary>
public interface ILayout<out TView> where TView : Component
{
    TView Create(Transform parent);

    /// <summary>Creates the view below a parent, or at the top of the scene if that is null.</summary>
    internal TView Create(Scene scene, Transform? parent);
}
