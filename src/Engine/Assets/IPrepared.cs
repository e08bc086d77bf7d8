namespace Kestrane.Engine;

/// <summary>
/// A layout, also of a scene, whose resources, such as meshes, take long to build. They are built in the background: loading the layout by its
/// name completes afterwards, and the game goes on meanwhile.
/// </summary>
public interface IPrepared
{
    /// <summary>Called once, on any thread.</summary>
    void Prepare();
}
