namespace Kestrane.Tarnhold;

/// <summary>Whose rules hold for the player.</summary>
public enum ConsentRegionType
{
    RestOfTheWorld,
    UsaStates,
    EuropeTcfAndGdpr,
    EuropeTcf
}
