namespace Kestrane.Engine;

/// <summary>
/// A layout that needs what takes long to make, such as forms of the world. It's made aside: whoever loads the layout by its name gets it
/// afterwards, and the game goes on meanwhile.
/// </summary>
public interface IPrepared
{
    /// <summary>Once, on any thread.</summary>
    void Prepare();
}
