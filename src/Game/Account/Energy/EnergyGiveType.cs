namespace Kestrane.Tarnhold;

public enum EnergyGiveType
{
    /// <summary>Everything that the time since the last steps is worth.</summary>
    RegeneratedEnergy,

    /// <summary>The steps of one countdown that has run out.</summary>
    TimerEnergy
}
