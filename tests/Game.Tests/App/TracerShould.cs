using Kestrane.Telemetry;

namespace Kestrane.Tests.App;

public sealed class TracerShould : IDisposable, ITelemetryExporter
{
    private readonly HeadlessGame game = new(typeof(Tracer).Assembly);
    private readonly Tracer tracer = Tracer.Instance;
    private readonly List<string> exported = [];

    public void Dispose()
    {
        tracer.Dispose();
        game.Dispose();
    }

    Task ITelemetryExporter.Export(TelemetrySpan span)
    {
        exported.Add($"{span.SpanName} {span.Status} {span.ErrorType}".TrimEnd());
        return Task.CompletedTask;
    }

    [Fact]
    public async Task ReportHowEachPhaseHasEndedOnceItIsResumed()
    {
        await tracer.RunAsync("unseen", () => Task.CompletedTask);
        Start();
        TelemetrySpan left = tracer.StartSpan("of the game before");
        Start();

        tracer.Pause();
        using (TelemetrySpan root = tracer.StartSpan("root"))
        {
            await tracer.RunAsync(root, "good", () => Task.CompletedTask);
            await Assert.ThrowsAsync<FormatException>(() => tracer.RunAsync(root, "bad", () => throw new FormatException("no")));
            await Assert.ThrowsAnyAsync<OperationCanceledException>(() =>
                tracer.RunAsync(root, "late", () => throw new InvalidOperationException("called"), new CancellationToken(canceled: true)));

            TelemetrySpan child = tracer.StartSpan(root, "twice");
            Assert.Equal((root.TraceId, root.SpanId), (child.TraceId, child.ParentSpanId));
            child.EndError(new FormatException("no"));
            child.End();
        }

        left.End();
        Assert.Empty(exported);
        tracer.Resume();
        Assert.Equal(["good ok", "bad error FormatException", "late cancelled", "twice error FormatException", "root ok"], exported);
    }

    private void Start() => tracer.Init(this, new NullDeviceMetricsProvider(), game.Host);
}
