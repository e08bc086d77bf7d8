namespace Kestrane.Telemetry;

/// <summary>Asks the device how hot it is.</summary>
public interface IDeviceMetricsProvider
{
    void Initialize();
    ThermalState GetThermalState();
}
