using Brumedo.Loyalty.Configuration;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Containers;
using Jorn.Metronome;
using Jorn.Serialization;

namespace Brumedo.Loyalty.Metronome.EventStream;

/// <summary>Stores the player's reports in files, and sends them to the gateway in batches.</summary>
public sealed class LoyaltyEventStreamMetronome(
    IDtoFormatter formatter, IGameInfoProvider gameInfo, IDeviceInfoProvider deviceInfo, string appStorageDirPath)
    : ILoyaltyMetronome
{
    private EventStreamMetronome? metronome;
    private IContainer? container;

    public void Initialize(LoyaltyMetronomeConfiguration configuration)
    {
        string path = $"studio/{configuration.StudioCode}/loyalty/client-event-stream/events";
        container = new JornEventStreamContainerBuilderFactory().CreateContainerBuilder(new EventStreamConfig
        {
            AuthHttpService = configuration.AuthHttpService,
            HttpService = configuration.NonAuthHttpService,
            BaseUrl = configuration.GatewayUrl,
            AuthApiPath = path,
            NonAuthApiPath = path,
            DtoFormatter = formatter,
            AuthorizedFlagSource = () => true,
            UserIdSource = () => configuration.StudioUserId,
            StorageBaseDir = appStorageDirPath
        }).Build();
        metronome = new EventStreamMetronome(container.Resolve<IJornEventStream>(), gameInfo, deviceInfo);
    }

    /// <summary>Sends a report. Reports before <see cref="Initialize"/> are lost.</summary>
    public void Publish(IMetronomeEvent e) => metronome?.Publish(e);

    public void Dispose() => container?.Dispose();
}

public static class LoyaltyConfigurationMetronomeExtensions
{
    /// <param name="decorateFunc">Replaces or wraps the metronome that writes to the event stream.</param>
    public static LoyaltyConfiguration WithEventStreamMetronome(this LoyaltyConfiguration config, IDtoFormatter formatter,
        IGameInfoProvider gameInfoProvider, IDeviceInfoProvider deviceInfoProvider, string appStorageDirPath,
        Func<ILoyaltyMetronome, ILoyaltyMetronome>? decorateFunc = null)
    {
        ILoyaltyMetronome metronome =
            new LoyaltyEventStreamMetronome(formatter, gameInfoProvider, deviceInfoProvider, appStorageDirPath);
        return config.WithMetronome(decorateFunc?.Invoke(metronome) ?? metronome);
    }
}
