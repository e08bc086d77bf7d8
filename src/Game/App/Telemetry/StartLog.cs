using System.Globalization;
using System.Text;

namespace Kestrane.Telemetry;

/// <summary>Logs the phases of the start and their durations, once the board is shown or the start has failed.</summary>
internal sealed class StartLog(ITelemetryExporter next, GameHost host) : ITelemetryExporter
{
    private const string LAST_PHASE = "LoadScene";

    private readonly List<TelemetrySpan> spans = [];

    /// <summary>The start of the program in Unix milliseconds; null when the game restarts within the program.</summary>
    public static long? ProgramStart { get; set; }

    public Task Export(TelemetrySpan span)
    {
        spans.Add(span);
        if (span.SpanName == LAST_PHASE || span is { ParentSpanId: "", Status: TelemetrySpan.StatusError })
            Write();

        return next.Export(span);
    }

    private void Write()
    {
        long start = ProgramStart ?? spans.Min(span => span.StartUnixMs);
        ProgramStart = null;

        var table = new StringBuilder("Phases of the start: when each began and how long it took, in milliseconds");
        foreach (TelemetrySpan span in spans.OrderBy(span => span.StartUnixMs))
        {
            table.Append(CultureInfo.InvariantCulture, $"\n{span.StartUnixMs - start,7}{span.EndUnixMs - span.StartUnixMs,7}");
            table.Append("  ").Append(span.SpanName).Append(span.Status == TelemetrySpan.StatusOk ? "" : $" ({span.Status})");
        }

        host.Note(table.ToString());
        spans.Clear();
    }
}
