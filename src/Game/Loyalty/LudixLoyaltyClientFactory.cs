using System.Net;
using Brumedo.Http;
using Brumedo.Loyalty;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Metronome.EventStream;
using Brumedo.Ludix.Browser.Adapters;
using Jorn.Threading;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Creates the program's client, and gives it the player's data and the services of this game and device.</summary>
internal sealed class LudixLoyaltyClientFactory(
    Client client, Player player, PageManager pages, GameConfig config, IUiThreadDispatcher gameThread, GameHost host) : IDisposable
{
    private const string STORAGE_FOLDER = "loyalty_eventstream", DEFAULT_COUNTRY = "US";

    private IHttpService? web;

    public IUiThreadDispatcher GameThread => gameThread;

    public void Dispose() => web?.Dispose();

    public ILoyaltyClient Create()
    {
        // A proxy in the environment would catch even the calls to the server on this machine, and a redirect would take the login to another host.
        // The client has its own cookies.
        HttpMessageHandler network = new SocketsHttpHandler
        {
            UseProxy = false,
            AllowAutoRedirect = false,
            UseCookies = false,
            AutomaticDecompression = DecompressionMethods.All
        };
        LoyaltySettings settings = config.GetLoyaltySettings();
        var hosts = new LoyaltyHosts(client.Address, settings, new WholeAnswers(config.WrapTransport?.Invoke(network) ?? network));
        var formatter = new LoyaltyDtoFormatter();
        pages.Serve(hosts);
        var browser = new LudixBrowserService(formatter, pages);
        var dialogs = new LudixBrowserPlatformServicesAdapter(browser, containerStyle: null, dialogConfiguration: null, pages);
        web = new LoyaltyWeb(new UwrHttpServiceBuilder(SynchronizationContext.Current, hosts).DisableAutoRedirects().Build(), host);
        return new LoyaltyClientFactory(web, formatter, browser, dialogs, gameThread)
            .Create(new LoyaltyConfiguration()
                .WithGatewayUrl(settings.BaseUrl)
                .WithWidgetUrl(settings.WidgetUrl)
                .WithStudioCode(LoyaltySettings.STUDIO_CODE)
                .WithCountryCode(player.GetCountryCode(DEFAULT_COUNTRY) is { Length: > 0 } country ? country : DEFAULT_COUNTRY)
                .WithStudioUserId(player.GetNakamaId() ?? "")
                .WithIdentityUpgrade(new LoyaltyIdentityUpgrade())
                .WithHandoffConfirmation(new LoyaltyHandoffConfirmation(client, gameThread, host))
                .WithEventStreamMetronome(
                    formatter, new LoyaltyGameInfoProvider(host), new LoyaltyDeviceInfoProvider(),
                    Path.Combine(host.App.DataFolder, STORAGE_FOLDER)));
    }
}
