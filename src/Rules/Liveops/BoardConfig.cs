namespace Kestrane.Tolvik;

/// <summary>What lies on the tiles of a board, by their indices. Tiles that aren't named are empty.</summary>
public sealed class BoardConfig
{
    public Dictionary<int, BundleSet> rewards { get; set; } = [];
}
