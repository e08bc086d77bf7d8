namespace Kestrane.Tolvik;

/// <summary>How far a building is. The numbers are sent.</summary>
public enum Status
{
    UnBuilt = 0,
    UnderConstruction = 1,
    Boosted = 2,
    Built = 3,
    Broken = 4
}
