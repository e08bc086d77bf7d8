namespace Kestrane.Engine;

/// <summary>
/// Assets that are all made in the same way. The name in the class's <see cref="AssetAttribute"/>, such as "Pillars/", is the
/// beginning of theirs.
/// </summary>
public interface IAssetSet<out T> where T : class
{
    /// <summary>Once for each name. Null if there is no such one.</summary>
    /// <param name="name">What follows the beginning.</param>
    T? Make(string name);
}
