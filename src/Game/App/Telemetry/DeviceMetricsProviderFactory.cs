using Kestrane.Platform;

namespace Kestrane.Telemetry;

public static class DeviceMetricsProviderFactory
{
    public static IDeviceMetricsProvider Create(PlatformServices platform, GameHost host) => platform.PowerManager is { } powerManager
        ? new AndroidDeviceMetricsProvider(powerManager, host)
        : new NullDeviceMetricsProvider();
}
