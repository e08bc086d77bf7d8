namespace Kestrane.Tolvik;

/// <summary>The prizes on the tiles of a board, by their indices. Tiles without an entry are empty.</summary>
public sealed class BoardConfig
{
    public Dictionary<int, BundleSet> rewards { get; set; } = [];
}
