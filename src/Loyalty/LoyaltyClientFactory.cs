using Browser.Ng;
using Browser.Ng.Dialogs;
using Brumedo.Http;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Deeplinks;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Extensions;
using Brumedo.Loyalty.Metronome;
using Brumedo.Loyalty.Notifications;
using Brumedo.Loyalty.Session;
using Brumedo.Loyalty.Status;
using Brumedo.Loyalty.Widget;
using Jorn.Serialization;
using Jorn.Threading;

namespace Brumedo.Loyalty;

/// <summary>Creates the client of the loyalty program.</summary>
/// <param name="httpService">Sends requests to the gateway.</param>
/// <param name="formatter">Serializes objects. It must include public fields.</param>
/// <param name="externalBrowser">Opens the web page to which a login returns.</param>
/// <param name="browserDialogFactory">Shows the program's page over the game.</param>
public sealed class LoyaltyClientFactory(IHttpService httpService, IDtoFormatter formatter, IExternalBrowser externalBrowser,
    IBrowserPlatformServices browserDialogFactory, IUiThreadDispatcher uiThreadDispatcher) : ILoyaltyClientFactory
{
    public ILoyaltyClient Create(LoyaltyConfiguration cfg)
    {
        cfg.Verify();
        LoyaltyCompositeMetronome metronome = new();
        ILoyaltyCondition<string> handoffConfirmation = cfg.GetHandoffConfirmCondition(metronome);

        IHttpService studioService = httpService.WithStudioCode(cfg.StudioCode);
        LoyaltySessionFacade session = new(
            new LoyaltySessionApiService(cfg.GatewayUrl, studioService.WithRetries(cfg), formatter),
            handoffConfirmation, cfg.StudioCode, cfg.CountryCode);

        // Each attempt uses the present token. After a renewed login, a new series of attempts starts.
        IHttpService playerService = studioService.WithAuth(session).WithRetries(cfg).WithAuthRetry(session);
        metronome.AddMetronome(Initialize(cfg.Metronome, new LoyaltyMetronomeConfiguration(
            playerService, studioService, cfg.GatewayUrl, cfg.StudioCode, cfg.StudioUserId)));

        LoyaltyStatus status = new(
            new LoyaltyStatusApiService(cfg.GatewayUrl, playerService, formatter), cfg.StudioCode, cfg.StudioUserId);
        LoyaltyNotificationCenter notifications = new(
            new NotificationsApiService(cfg.GatewayUrl, playerService, formatter),
            cfg.NotificationsPollingInterval, cfg.StudioCode);
        LoyaltyWidgetLauncher widgetLauncher = new(
            browserDialogFactory, metronome, formatter, session, status, uiThreadDispatcher, cfg);

        AuthDeepLinkHandler login = new(cfg.WidgetUrl, new AlwaysTrueCondition(), handoffConfirmation, externalBrowser,
            SessionHandoffType.LOGIN, SessionHandoffType.ACCOUNT_LINK);
        AuthDeepLinkHandler identityUpgrade = new(cfg.WidgetUrl, cfg.GetIdentityUpgradeCondition(metronome), handoffConfirmation,
            externalBrowser, SessionHandoffType.IDENTITY_UPGRADE);

        return new LoyaltyClient(widgetLauncher, session, metronome, notifications, status, cfg, [cfg.Metronome],
            [login.WithMetronome(metronome), identityUpgrade.WithMetronome(metronome)]);
    }

    private static ILoyaltyMetronome Initialize(ILoyaltyMetronome metronome, LoyaltyMetronomeConfiguration configuration)
    {
        try
        {
            metronome.Initialize(configuration);
            return metronome;
        }
        catch (Exception failure)
        {
            throw new LoyaltyException(LoyaltyOperations.MetronomeInit, LoyaltyOperations.MetronomeInitErrorMessage, failure);
        }
    }
}
