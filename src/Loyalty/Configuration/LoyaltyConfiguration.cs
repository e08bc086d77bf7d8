using Brumedo.Http;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Extensions;
using Brumedo.Loyalty.Metronome;

namespace Brumedo.Loyalty.Configuration;

/// <summary>The game's configuration of the loyalty program. All settings without a default are required.</summary>
public sealed class LoyaltyConfiguration : IWidgetLauncherOptions, IEligibilityEventOptions, IHttpRetryOptions
{
    private static readonly TimeSpan shortestPollingInterval = TimeSpan.FromMinutes(1);

    public string GatewayUrl { get; set; } = "";
    public string StudioCode { get; set; } = "";

    /// <summary>The player's id in the game.</summary>
    public string StudioUserId { get; set; } = "";

    /// <summary>The address of the program's page.</summary>
    public string WidgetUrl { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public ILoyaltyCondition? IdentityUpgrade { get; set; }

    /// <summary>Lets the game's server confirm a login. The value is the handoff's id.</summary>
    public ILoyaltyCondition<string>? HandoffConfirmation { get; set; }

    /// <summary>How long the page may take to become visible.</summary>
    public TimeSpan BrowserDialogOpenTimeout { get; set; } = TimeSpan.FromSeconds(15);
    public TimeSpan NotificationsPollingInterval { get; set; } = TimeSpan.FromMinutes(5);
    public int HttpMaxRetries { get; set; } = 5;

    /// <summary>The first delay in milliseconds. Each further one is twice as long.</summary>
    public int HttpRetryBaseDelay { get; set; } = 500;

    /// <summary>Receives the program's reports.</summary>
    public ILoyaltyMetronome Metronome { get; set; } = new NullLoyaltyMetronome();

    public LoyaltyConfiguration WithGatewayUrl(string? gatewayUrl) => With(() => GatewayUrl = gatewayUrl ?? "");
    public LoyaltyConfiguration WithStudioCode(string? studioCode) => With(() => StudioCode = studioCode ?? "");
    public LoyaltyConfiguration WithStudioUserId(string? studioUserId) => With(() => StudioUserId = studioUserId ?? "");
    public LoyaltyConfiguration WithWidgetUrl(string? widgetUrl) => With(() => WidgetUrl = widgetUrl ?? "");
    public LoyaltyConfiguration WithCountryCode(string? countryCode) => With(() => CountryCode = countryCode ?? "");
    public LoyaltyConfiguration WithIdentityUpgrade(ILoyaltyCondition identityUpgrade) =>
        With(() => IdentityUpgrade = identityUpgrade);
    public LoyaltyConfiguration WithHandoffConfirmation(ILoyaltyCondition<string> handoffConfirmation) =>
        With(() => HandoffConfirmation = handoffConfirmation);
    public LoyaltyConfiguration WithDialogOpenTimeout(TimeSpan dialogOpenTimeout) =>
        With(() => BrowserDialogOpenTimeout = dialogOpenTimeout);
    public LoyaltyConfiguration WithNotificationsPollingInterval(TimeSpan pollingInterval) =>
        With(() => NotificationsPollingInterval = pollingInterval);
    public LoyaltyConfiguration WithMetronome(ILoyaltyMetronome metronome) => With(() => Metronome = metronome);

    public LoyaltyConfiguration WithRetries(int maxRetries, TimeSpan baseDelay) => With(() =>
    {
        HttpMaxRetries = maxRetries;
        HttpRetryBaseDelay = (int)baseDelay.TotalMilliseconds;
    });

    /// <summary>Checks the settings. Throws for the first one that is invalid.</summary>
    internal void Verify()
    {
        Require(StudioCode.Length > 0, nameof(StudioCode));
        Require(WidgetUrl.Length > 0, nameof(WidgetUrl));
        Require(IdentityUpgrade is not null, nameof(IdentityUpgrade));
        Require(HandoffConfirmation is not null, nameof(HandoffConfirmation));
        Require(BrowserDialogOpenTimeout > TimeSpan.Zero, nameof(BrowserDialogOpenTimeout));
        Require(CountryCode.Length > 0, nameof(CountryCode));
        Require(StudioUserId.Length > 0, nameof(StudioUserId));
        Require(GatewayUrl.Length > 0, nameof(GatewayUrl));
        Verify(UriUtil.IsValidUrl(GatewayUrl), "GatewayUrl is invalid.");
        Verify(UriUtil.IsValidUrl(WidgetUrl), "WidgetUrl is invalid.");
        Verify(NotificationsPollingInterval >= shortestPollingInterval, "Notifications polling interval is to low.");
        Require(HttpMaxRetries >= 1, nameof(HttpMaxRetries));
        Require(HttpRetryBaseDelay >= 1, nameof(HttpRetryBaseDelay));
        Require(Metronome is not null, nameof(Metronome));
    }

    private static void Require(bool hasValue, string setting) =>
        Verify(hasValue, LoyaltyOperations.ConfigurationVerificationErrorMessage(setting));

    private static void Verify(bool isRight, string message) =>
        LoyaltyException.VerifyAction(LoyaltyOperations.ConfigurationVerification, isRight, message);

    private LoyaltyConfiguration With(Action set)
    {
        set();
        return this;
    }
}
