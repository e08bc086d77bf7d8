using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Notifications;
using Brumedo.Loyalty.Status;

namespace Brumedo.Loyalty;

/// <summary>
/// The player's membership of the loyalty program. Any thread may call it. Tasks complete and events are raised on any thread, with the one
/// exception that is named. Dispose it when it isn't needed any more, or it goes on sending its reports.
/// </summary>
public interface ILoyaltyClient : IDisposable
{
    /// <summary>The program's page is visible. Raised on the UI thread.</summary>
    event Action? WidgetOpened;

    ILoyaltyNotificationCenter Notifications { get; }
    ILoyaltyStatus Status { get; }

    /// <summary>
    /// Logs the player in and fetches the first status. Everything below needs it. It can be called again after a failure. Without an answer
    /// from the gateway it fails only after more than a minute; cancel it to wait less.
    /// </summary>
    Task InitializeAsync(CancellationToken cancellation = default);

    bool CanHandle(Uri deeplink);

    /// <summary>
    /// Logs the player in on the web page that the link comes from. Ask the player first: anyone can make such a link, and its author gets
    /// the player's login.
    /// </summary>
    Task HandleDeeplinkAsync(Uri deeplink, CancellationToken cancellation = default);

    /// <summary>Shows the program's page over the game, and ends when it is closed.</summary>
    Task OpenWidgetAsync(CancellationToken cancellation = default);
}

public interface ILoyaltyClientFactory
{
    /// <exception cref="Exceptions.LoyaltyException">Something is missing in the configuration, or wrong.</exception>
    ILoyaltyClient Create(LoyaltyConfiguration cfg);
}
