namespace Kestrane.Engine;

/// <summary>
/// Assets that are all made in the same way. Their names begin with the name in the class's <see cref="AssetAttribute"/>, such as
/// "Pillars/".
/// </summary>
public interface IAssetSet<out T> where T : class
{
    /// <summary>Makes the asset; called once for each name. Null if there is none of that name.</summary>
    /// <param name="name">The part of the asset's name after the common beginning.</param>
    T? Make(string name);
}
