namespace Kestrane.Tarnhold;

public enum EnergyGiveType
{
    /// <summary>All steps that have come due since the last grant.</summary>
    RegeneratedEnergy,

    /// <summary>The steps of one countdown.</summary>
    TimerEnergy
}
