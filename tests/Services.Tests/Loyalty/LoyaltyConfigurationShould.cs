/*
 * Checks which settings a loyalty client refuses when it is created, and that reports reach the
 * gateway when the event stream carries them. Each refusal starts from the valid settings of
 * Membership and changes them, so the message can only stem from that change. The second test logs
 * in through the fake gateway, lets time pass until a report has arrived there, and compares
 * chosen fields of it.
 */
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Metronome;
using Brumedo.Loyalty.Metronome.EventStream;
using Jorn.Metronome;
using Kestrane.EventHost;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

public class LoyaltyConfigurationShould
{
    /// <summary>
    /// Rows with two faults pin the order of the checks: a null studio code is named before the
    /// empty widget URL. A delay of half a millisecond counts as missing, just like zero, and 59
    /// seconds is still too short for polling.
    /// </summary>
    public static TheoryData<Action<LoyaltyConfiguration>, string> Faults => new()
    {
        { settings => settings.WithStudioCode(null).WithWidgetUrl(""), "Missing value for: StudioCode" },
        { settings => settings.WithStudioUserId(null).WithGatewayUrl("/path"), "Missing value for: StudioUserId" },
        { settings => settings.WithGatewayUrl("/path"), "GatewayUrl is invalid." },
        { settings => settings.WithWidgetUrl("https://a b"), "WidgetUrl is invalid." },
        { settings => settings.WithDialogOpenTimeout(TimeSpan.Zero), "Missing value for: BrowserDialogOpenTimeout" },
        { settings => settings.WithNotificationsPollingInterval(TimeSpan.FromSeconds(59)), "Notifications polling interval is to low." },
        { settings => settings.WithRetries(0, TimeSpan.FromSeconds(1)), "Missing value for: HttpMaxRetries" },
        { settings => settings.WithRetries(3, TimeSpan.FromMilliseconds(0.5)), "Missing value for: HttpRetryBaseDelay" },
        { settings => settings.WithMetronome(new Broken()), "Metronome init failed" }
    };

    /// <summary>
    /// Membership applies the change and then creates the client, so the constructor itself throws.
    /// Assert.Throws wants the exact type, so the IOException of Broken has to arrive as a
    /// LoyaltyException.
    /// </summary>
    [Theory]
    [MemberData(nameof(Faults))]
    public void BeRefusedAtItsFirstFault(Action<LoyaltyConfiguration> change, string message) =>
        Assert.Equal(message, Assert.Throws<LoyaltyException>(() => new Membership(change)).Message);

    [Fact]
    public async Task SendReportsOverTheEventStream()
    {
        using TestFolder folder = new();
        // The change runs after Membership has set itself as the metronome, so the report is
        // looked for at the gateway and not in membership.Reports.
        Membership membership = new(settings => settings.WithEventStreamMetronome(new JsonFormatter(), new Host(), new Host(), folder));
        await membership.Client.InitializeAsync();
        membership.Gateway.EndLogin();
        string? line = null;
        await membership.RunUntil(() =>
            (line = membership.Gateway.Reports.FirstOrDefault(report => report.Contains("eligibility_checked"))) is not null);
        membership.Client.Dispose();

        JObject report = JObject.Parse(line!);
        // Picking the fields by name fixes their order, whatever their order in the report.
        Assert.Equal("""["loyalty.widget.eligibility_checked","Brumedo.Loyalty","1.0.0","furrow","player-1","Host"]""",
            new JArray(new[] { "event_type", "sdk_name", "sdk_version", "studio_code", "studio_user_id", "device_name" }
                .Select(field => report[field])).ToString(Newtonsoft.Json.Formatting.None));
    }

    private sealed class Host : IGameInfoProvider, IDeviceInfoProvider
    {
        public string GetGameClientName() => "furrow";
        public string GetGameClientVersion() => "1.0";
        public DateTime? GetSynchronizedTime() => null;
        public string GetName() => nameof(Host);
        public string GetOsName() => "os";
        public string GetOsVersion() => "1";
    }

    private sealed class Broken : ILoyaltyMetronome
    {
        public void Initialize(LoyaltyMetronomeConfiguration configuration) => throw new IOException("No room.");
        public void Publish(IMetronomeEvent e) => throw new NotSupportedException();
        public void Dispose() => throw new NotSupportedException();
    }
}
