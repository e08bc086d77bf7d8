using Brumedo.Http;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Jorn.Metronome;

namespace Kestrane.EventHost;

/// <summary>An event stream as a host sets it up.</summary>
public static class HostedStream
{
    public const string USER = "player-1";

    public static IContainer Build(string url, string folder, Action<EventStreamConfig>? change = null)
    {
        IHttpService http = new UwrHttpServiceBuilder().Build();
        EventStreamConfig config = new()
        {
            AuthHttpService = http,
            HttpService = http,
            BaseUrl = url,
            AuthApiPath = "events",
            NonAuthApiPath = "events",
            DtoFormatter = new JsonFormatter(),
            AuthorizedFlagSource = () => true,
            UserIdSource = () => USER,
            StorageBaseDir = folder,
            BatchSenderWakeupPeriod = TimeSpan.FromMilliseconds(100)
        };
        change?.Invoke(config);
        return new JornEventStreamContainerBuilderFactory().CreateContainerBuilder(config).Build();
    }

    public static IMetronome NewMetronome(IContainer container)
    {
        HostInfo info = new();
        return new EventStreamMetronome(container.Resolve<IJornEventStream>(), info, info);
    }

    private sealed class HostInfo : IGameInfoProvider, IDeviceInfoProvider
    {
        public string GetGameClientName() => "host";
        public string GetGameClientVersion() => "1.0";
        public DateTime? GetSynchronizedTime() => null;
        public string GetName() => "PC";
        public string GetOsName() => "Linux";
        public string GetOsVersion() => "6";
    }
}
