namespace Kestrane.Telemetry;

/// <summary>Caches frame time and temperature, so that spans needn't ask the system. Can be read from any thread.</summary>
public sealed class DeviceMetricsTracker : Component
{
    private const float FrameTimeWindowSeconds = 0.5f;
    private const float ThermalIntervalSeconds = 5f;

    [SceneData] internal IDeviceMetricsProvider metricsProvider = null!;

    private float elapsed, thermalElapsed;
    private int frames;
    private volatile float currentFrameTimeMs;
    private volatile ThermalState currentThermalState = ThermalState.Unknown;

    public float CurrentFrameTimeMs => currentFrameTimeMs;
    public ThermalState CurrentThermalState => currentThermalState;

    public override void Started()
    {
        base.Started();
        metricsProvider.Initialize();
        currentThermalState = metricsProvider.GetThermalState();
    }

    public override void Update(float deltaTime)
    {
        frames++;
        elapsed += Clock.RealDelta;
        if (elapsed >= FrameTimeWindowSeconds)
        {
            currentFrameTimeMs = elapsed / frames * 1000f;
            (elapsed, frames) = (0f, 0);
        }

        thermalElapsed += Clock.RealDelta;
        if (thermalElapsed < ThermalIntervalSeconds)
            return;

        thermalElapsed = 0f;
        currentThermalState = metricsProvider.GetThermalState();
    }
}
