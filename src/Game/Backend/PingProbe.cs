using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>Measures the round trip to the server every two seconds, and reports it.</summary>
public sealed class PingProbe : IDisposable
{
    private static readonly TimeSpan interval = TimeSpan.FromSeconds(2);

    private readonly Client client;
    private readonly ITimer timer;

    public PingProbe(Client client, GameHost game)
    {
        this.client = client;
        SynchronizationContext? gameThread = SynchronizationContext.Current;
        timer = game.Clock.Provider.CreateTimer(
            _ => gameThread?.Post(_ => Measure().Forget("Measuring the round trip to the server"), null), null, interval, interval);
    }

    public void Dispose() => timer.Dispose();

    private async Task Measure()
    {
        int milliseconds = await client.MeasureRoundTrip();
        EventsManager.Instance.SendEvent(new Dictionary<string, string>
        {
            ["table"] = "quality",
            ["roundtrip_time"] = milliseconds.ToString(CultureInfo.InvariantCulture),
            ["ping_status"] = milliseconds > 0 ? "success" : "failed",
            ["event"] = "PingUpdate"
        });
    }
}
