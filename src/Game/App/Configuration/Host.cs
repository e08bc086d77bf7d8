namespace Kestrane.Tarnhold;

/// <summary>The servers that a build can connect to.</summary>
public enum Host
{
    local,
    production,
    QZ_Dev,
    Playground,
    DevA,
    DevB,
    DevC,
    QA,
    DevD,
    DevMaster,
    DevB2
}
