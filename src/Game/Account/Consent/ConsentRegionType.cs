namespace Kestrane.Tarnhold;

/// <summary>The region whose consent rules apply to the player.</summary>
public enum ConsentRegionType
{
    RestOfTheWorld,
    UsaStates,
    EuropeTcfAndGdpr,
    EuropeTcf
}
