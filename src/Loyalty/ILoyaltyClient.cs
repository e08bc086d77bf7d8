using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Notifications;
using Brumedo.Loyalty.Status;

namespace Brumedo.Loyalty;

/// <summary>
/// The player's membership of the loyalty program. It can be called on any thread. Tasks complete and events are raised on any thread, except
/// for <see cref="WidgetOpened"/>. It must be disposed when it isn't needed any more, because it continues to send reports until then.
/// </summary>
public interface ILoyaltyClient : IDisposable
{
    /// <summary>Raised on the UI thread when the program's page is visible.</summary>
    event Action? WidgetOpened;

    ILoyaltyNotificationCenter Notifications { get; }
    ILoyaltyStatus Status { get; }

    /// <summary>
    /// Logs the player in and reads the first status. Must be called before all methods below, and can be called again after a failure. If
    /// the gateway doesn't respond, it fails only after more than a minute; cancel it to wait less.
    /// </summary>
    Task InitializeAsync(CancellationToken cancellation = default);

    bool CanHandle(Uri deeplink);

    /// <summary>
    /// Logs the player in on the web page that has created the link. Ask the player first: anyone can create such a link, and its author gets
    /// access to the player's account.
    /// </summary>
    Task HandleDeeplinkAsync(Uri deeplink, CancellationToken cancellation = default);

    /// <summary>Shows the program's page over the game. Completes when it is closed.</summary>
    Task OpenWidgetAsync(CancellationToken cancellation = default);
}

public interface ILoyaltyClientFactory
{
    /// <exception cref="Exceptions.LoyaltyException">The configuration is incomplete or invalid.</exception>
    ILoyaltyClient Create(LoyaltyConfiguration cfg);
}
