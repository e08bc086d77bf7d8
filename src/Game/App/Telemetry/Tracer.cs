namespace Kestrane.Telemetry;

/// <summary>
/// Measures the start of the game: each phase runs in a <see cref="TelemetrySpan"/>, which goes to the exporter when it ends.
/// Without an exporter nothing is measured. Spans may end on any thread.
/// </summary>
public sealed class Tracer : IDisposable
{
    // One per thread, like the game itself: tests run several games at once.
    [ThreadStatic] private static Tracer? instance;

    private readonly Lock pauseLock = new();

    /// <summary>Spans that ended while the tracer was paused, in that order.</summary>
    private readonly List<TelemetrySpan> cachedSpans = [];

    private ITelemetryExporter? exporter;
    private GameHost? host;
    private DeviceMetricsTracker? deviceMetricsTracker;

    /// <summary>Increased by each restart of the game. Spans from before are dropped.</summary>
    private int generation;

    public static Tracer Instance => instance ??= new Tracer();

    public bool IsInitialized => exporter != null;
    public bool IsPaused { get; private set; }
    public ThermalState CurrentThermalState => deviceMetricsTracker?.CurrentThermalState ?? ThermalState.Unknown;

    /// <summary>The average of the last half second.</summary>
    public float CurrentFrameTimeMs => deviceMetricsTracker?.CurrentFrameTimeMs ?? 0f;

    public void Init(ITelemetryExporter? exporter, IDeviceMetricsProvider metricsProvider, GameHost host)
    {
        this.exporter = exporter;
        this.host = host;
        lock (pauseLock)
            generation++;

        if (exporter == null || deviceMetricsTracker.Exists() && deviceMetricsTracker.Host == host)
            return;

        deviceMetricsTracker = host.Scenes.Active.Add<DeviceMetricsTracker>("TelemetryDeviceMetricsTracker");
        deviceMetricsTracker.metricsProvider = metricsProvider;
        deviceMetricsTracker.SceneObject.SurviveSceneLoads();
    }

    /// <summary>Spans that end from now on are held back.</summary>
    public void Pause()
    {
        lock (pauseLock)
            IsPaused = true;
    }

    public void Resume()
    {
        TelemetrySpan[] held;
        lock (pauseLock)
        {
            IsPaused = false;
            held = [.. cachedSpans];
            cachedSpans.Clear();
        }

        foreach (TelemetrySpan span in held)
            Send(span);
    }

    /// <summary>Drops the spans that are held back, and measures nothing until the next <see cref="Init"/>.</summary>
    public void Reset()
    {
        exporter = null;
        lock (pauseLock)
        {
            IsPaused = false;
            cachedSpans.Clear();
        }

        deviceMetricsTracker?.SceneObject.Destroy();
        deviceMetricsTracker = null;
    }

    public void Dispose() => Reset();

    public TelemetrySpan StartSpan(string spanName) => new(this, spanName, generation);
    public TelemetrySpan StartSpan(TelemetrySpan parent, string spanName) => new(this, spanName, generation, parent);

    /// <summary>Runs the action in a new root span. A failure is recorded in the span and rethrown.</summary>
    public Task RunAsync(string spanName, Func<Task> action, CancellationToken cancellation = default) =>
        Run(() => StartSpan(spanName), AsResult(action), cancellation);

    public Task RunAsync(TelemetrySpan parent, string spanName, Func<Task> action, CancellationToken cancellation = default) =>
        Run(() => StartSpan(parent, spanName), AsResult(action), cancellation);

    public Task<T> RunAsync<T>(string spanName, Func<Task<T>> action, CancellationToken cancellation = default) =>
        Run(() => StartSpan(spanName), action, cancellation);

    public Task<T> RunAsync<T>(
        TelemetrySpan parent, string spanName, Func<Task<T>> action, CancellationToken cancellation = default) =>
        Run(() => StartSpan(parent, spanName), action, cancellation);

    internal long ReadUnixMs() => (host?.Clock.Provider ?? TimeProvider.System).GetUtcNow().ToUnixTimeMilliseconds();

    internal void ExportSpan(TelemetrySpan span)
    {
        lock (pauseLock)
        {
            if (span.Generation != generation)
                return;

            if (IsPaused)
            {
                cachedSpans.Add(span);
                return;
            }
        }

        Send(span);
    }

    private async Task<T> Run<T>(Func<TelemetrySpan> start, Func<Task<T>> action, CancellationToken cancellation)
    {
        if (!IsInitialized)
            return await action();

        using TelemetrySpan span = start();
        try
        {
            cancellation.ThrowIfCancellationRequested();
            return await action();
        }
        catch (OperationCanceledException)
        {
            span.EndCancelled();
            throw;
        }
        catch (Exception error)
        {
            span.EndError(error);
            throw;
        }
    }

    private void Send(TelemetrySpan span) => exporter?.Export(span).Forget($"Sending the span {span.SpanName}");

    private static Func<Task<bool>> AsResult(Func<Task> action) => async () =>
    {
        await action();
        return true;
    };
}
