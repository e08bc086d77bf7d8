namespace Kestrane.Ombrix;

/// <summary>
/// An animation that the server can choose by name. The class has an <see cref="AssetAttribute"/>, and one instance serves all views.
/// </summary>
public interface IAnimation
{
    /// <summary>Adds states to the animator, which move its object.</summary>
    void Describe(Animator animator);
}
