namespace Kestrane.Telemetry;

/// <summary>
/// One phase of the start: its duration, its allocations and its result. A <c>using</c> block ends the span as successful, unless it was ended
/// before.
/// </summary>
public sealed class TelemetrySpan : IDisposable
{
    public const string StatusOk = "ok";
    public const string StatusError = "error";
    public const string StatusCancelled = "cancelled";

    private const int SPAN_ID_LENGTH = 16;

    private readonly Tracer tracer;
    private bool hasEnded;

    internal TelemetrySpan(Tracer tracer, string name, int generation, TelemetrySpan? parent = null)
    {
        this.tracer = tracer;
        SpanName = name;
        Generation = generation;
        TraceId = parent?.TraceId ?? NewId();
        ParentSpanId = parent?.SpanId ?? "";
        StartUnixMs = tracer.ReadUnixMs();
        StartMemoryBytes = ReadMemory();
        StartThermalState = tracer.CurrentThermalState;
        StartFrameTimeMs = tracer.CurrentFrameTimeMs;
    }

    /// <summary>Shared by a root span and all spans below it.</summary>
    public string TraceId { get; }
    public string SpanId { get; } = NewId()[..SPAN_ID_LENGTH];

    /// <summary>Empty for a root span.</summary>
    public string ParentSpanId { get; }
    public string SpanName { get; }

    /// <summary>Empty until the span has ended.</summary>
    public string Status { get; private set; } = "";

    public long StartUnixMs { get; }
    public long EndUnixMs { get; private set; }

    /// <summary>Bytes allocated between the program's start and that of the span.</summary>
    public long StartMemoryBytes { get; }
    public long EndMemoryBytes { get; private set; }
    public ThermalState StartThermalState { get; }
    public ThermalState EndThermalState { get; private set; } = ThermalState.Unknown;
    public float StartFrameTimeMs { get; }
    public float EndFrameTimeMs { get; private set; }

    public string ErrorType { get; private set; } = "";
    public string ErrorMessage { get; private set; } = "";
    public string ErrorStackTrace { get; private set; } = "";

    /// <summary>The tracer's generation when the span began.</summary>
    internal int Generation { get; }

    public void End() => Complete(StatusOk, null);
    public void EndError(Exception error) => Complete(StatusError, error);
    public void EndCancelled() => Complete(StatusCancelled, null);
    public void Dispose() => End();

    private void Complete(string status, Exception? error)
    {
        if (hasEnded)
            return;

        hasEnded = true;
        Status = status;
        EndUnixMs = tracer.ReadUnixMs();
        EndMemoryBytes = ReadMemory();
        EndThermalState = tracer.CurrentThermalState;
        EndFrameTimeMs = tracer.CurrentFrameTimeMs;
        if (error != null)
            (ErrorType, ErrorMessage, ErrorStackTrace) = (error.GetType().Name, error.Message, error.StackTrace ?? "");

        tracer.ExportSpan(this);
    }

    private static string NewId() => Guid.NewGuid().ToString("N");

    private static long ReadMemory() => GC.GetTotalAllocatedBytes();
}
