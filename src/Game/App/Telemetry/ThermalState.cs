namespace Kestrane.Telemetry;

/// <summary>How hot the device is.</summary>
public enum ThermalState
{
    Unknown = -1,
    Nominal,
    Fair,
    Serious,
    Critical
}
