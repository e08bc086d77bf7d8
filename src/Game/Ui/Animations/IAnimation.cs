namespace Kestrane.Ombrix;

/// <summary>
/// A way to move that the server can choose by name. The class has an <see cref="AssetAttribute"/>; one instance serves all views.
/// </summary>
public interface IAnimation
{
    /// <summary>Gives the animator its states. They move the object that it is on.</summary>
    void Describe(Animator animator);
}
