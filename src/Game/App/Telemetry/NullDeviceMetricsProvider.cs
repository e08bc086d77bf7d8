namespace Kestrane.Telemetry;

/// <summary>For devices that don't report their temperature.</summary>
public sealed class NullDeviceMetricsProvider : IDeviceMetricsProvider
{
    public void Initialize()
    {
    }

    public ThermalState GetThermalState() => ThermalState.Unknown;
}
