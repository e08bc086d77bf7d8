namespace Kestrane.Telemetry;

/// <summary>Receives the spans that have ended.</summary>
public interface ITelemetryExporter
{
    Task Export(TelemetrySpan span);
}
