namespace Kestrane.Telemetry;

/// <summary>Reads the device's temperature.</summary>
public interface IDeviceMetricsProvider
{
    void Initialize();
    ThermalState GetThermalState();
}
