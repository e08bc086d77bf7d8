namespace Kestrane.Telemetry;

/// <summary>For devices that don't tell.</summary>
public sealed class NullDeviceMetricsProvider : IDeviceMetricsProvider
{
    public void Initialize()
    {
    }

    public ThermalState GetThermalState() => ThermalState.Unknown;
}
