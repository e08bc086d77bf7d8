using Kestrane.Platform;

namespace Kestrane.Telemetry;

public sealed class AndroidDeviceMetricsProvider(IPowerManager powerManager, GameHost host) : IDeviceMetricsProvider
{
    private const int FIRST_SDK_WITH_THERMALS = 29;

    private int sdkInt;

    public static ThermalState MapThermalStatus(int status) => status switch
    {
        0 => ThermalState.Nominal,
        1 or 2 => ThermalState.Fair,
        3 => ThermalState.Serious,
        _ => ThermalState.Critical
    };

    public void Initialize() => sdkInt = powerManager.SdkLevel;

    public ThermalState GetThermalState()
    {
        if (sdkInt < FIRST_SDK_WITH_THERMALS)
            return ThermalState.Unknown;

        try
        {
            return MapThermalStatus(powerManager.GetCurrentThermalStatus());
        }
        catch (Exception error)
        {
            host.Note($"The device's temperature can't be read: {error.Message}");
            return ThermalState.Unknown;
        }
    }
}
