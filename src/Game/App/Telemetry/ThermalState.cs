namespace Kestrane.Telemetry;

public enum ThermalState
{
    Unknown = -1,
    Nominal,
    Fair,
    Serious,
    Critical
}
