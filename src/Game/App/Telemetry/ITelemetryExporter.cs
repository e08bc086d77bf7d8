namespace Kestrane.Telemetry;

/// <summary>Takes the spans that have ended.</summary>
public interface ITelemetryExporter
{
    Task Export(TelemetrySpan span);
}
