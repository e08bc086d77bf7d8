using Kestrane.Tarnhold;
using Kestrane.Telemetry;

namespace Kestrane.Tests.App;

public sealed class EventsManagerTelemetryExporterShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Tracer).Assembly);
    private readonly List<IReadOnlyDictionary<string, string>> sent = [];

    public EventsManagerTelemetryExporterShould()
    {
        EventsManager.Instance.OnEvent += sent.Add;
        Tracer.Instance.Init(new EventsManagerTelemetryExporter(), new NullDeviceMetricsProvider(), game.Host);
    }

    public void Dispose()
    {
        EventsManager.Instance.OnEvent -= sent.Add;
        Tracer.Instance.Dispose();
        game.Dispose();
    }

    [Fact]
    public void ReportDurationParentAndErrorOfEachPhase()
    {
        TelemetrySpan root = Tracer.Instance.StartSpan("Bootstrap");
        game.Run(1f);
        Tracer.Instance.StartSpan(root, "Login").EndError(new FormatException(new string('x', 600)));
        root.End();

        (IReadOnlyDictionary<string, string> login, IReadOnlyDictionary<string, string> bootstrap) = (sent[0], sent[1]);
        Assert.Equal(("error", "FormatException", new string('x', 512)), (login["status"], login["error_type"], login["error_message"]));
        Assert.Equal(bootstrap["span_id"], login["parent_span_id"]);
        Assert.Equal(("unknown", "0", "16.67"), (bootstrap["start_thermal_state"], bootstrap["start_frame_time_ms"], bootstrap["end_frame_time_ms"]));
        Assert.Equal(1000d, double.Parse(bootstrap["duration_ms"]), tolerance: 2d);
        Assert.DoesNotContain(bootstrap.Keys, key => key == "parent_span_id" || key.StartsWith("error_", StringComparison.Ordinal));
    }
}
