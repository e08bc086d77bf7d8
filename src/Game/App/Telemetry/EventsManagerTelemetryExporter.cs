using System.Globalization;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Telemetry;

/// <summary>Sends each phase of the start as an analytics event.</summary>
public sealed class EventsManagerTelemetryExporter : ITelemetryExporter
{
    private const string TABLE_NAME = "app_loading";
    private const string EVENT_NAME = "telemetry";

    public Task Export(TelemetrySpan span)
    {
        var payload = new Dictionary<string, string>
        {
            ["table"] = TABLE_NAME,
            ["event"] = EVENT_NAME,
            ["trace_id"] = span.TraceId,
            ["span_id"] = span.SpanId,
            ["parent_span_id"] = span.ParentSpanId,
            ["span_name"] = span.SpanName,
            ["status"] = span.Status,
            ["start_ms"] = Text(span.StartUnixMs),
            ["end_ms"] = Text(span.EndUnixMs),
            ["duration_ms"] = Text(span.EndUnixMs - span.StartUnixMs),
            ["start_memory_bytes"] = Text(span.StartMemoryBytes),
            ["end_memory_bytes"] = Text(span.EndMemoryBytes),
            ["delta_memory_bytes"] = Text(span.EndMemoryBytes - span.StartMemoryBytes),
            ["start_thermal_state"] = FormatThermal(span.StartThermalState),
            ["end_thermal_state"] = FormatThermal(span.EndThermalState),
            ["start_frame_time_ms"] = FormatFrameTime(span.StartFrameTimeMs),
            ["end_frame_time_ms"] = FormatFrameTime(span.EndFrameTimeMs),
            ["error_type"] = span.ErrorType,
            ["error_message"] = span.ErrorMessage.CutMessage(),
            ["error_stack_trace"] = span.ErrorStackTrace.CutTrace()
        };

        foreach (string key in payload.Keys.Where(key => payload[key] == "").ToArray())
            payload.Remove(key);

        EventsManager.Instance.SendEvent(payload);
        return Task.CompletedTask;
    }

    private static string FormatThermal(ThermalState state) =>
        Enum.IsDefined(state) ? state.ToString().ToLowerInvariant() : "unknown";

    private static string FormatFrameTime(float value) => value.ToString("0.##", CultureInfo.InvariantCulture);
    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
