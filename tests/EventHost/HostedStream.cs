using Brumedo.Http;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Jorn.Metronome;

namespace Kestrane.EventHost;

/// <summary>Sets an event stream up as a game does.</summary>
public static class HostedStream
{
    public const string USER = "player-1";

    public static IContainer Build(string url, string folder, Action<EventStreamConfig>? change = null)
    {
        EventStreamConfig config = NewConfig(url, folder);
        change?.Invoke(config);
        return new JornEventStreamContainerBuilderFactory().CreateContainerBuilder(config).Build();
    }

    public static EventStreamConfig NewConfig(string url, string folder)
    {
        IHttpService http = new UwrHttpServiceBuilder().Build();
        return new EventStreamConfig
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
