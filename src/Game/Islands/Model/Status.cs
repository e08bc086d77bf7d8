namespace Kestrane.Tolvik;

/// <summary>The state of a building, with the server's numbers.</summary>
public enum Status
{
    UnBuilt = 0,
    UnderConstruction = 1,
    Boosted = 2,
    Built = 3,
    Broken = 4
}
