/*
 * Builds the loyalty classes, connects them, and links them to the shop, the reward links and the
 * board. If the feature flag is on, OnSceneLoaded launches Start, which first logs in through
 * LoyaltyManager and creates the view, the introduction and the deliveries only when that
 * succeeds. Until then viewManager and bringRewards are null, and the methods that use them do
 * nothing. Add gathers the parts that must be released, and Dispose releases them.
 */
using Jorn.Threading;
using Kestrane.Ombrix;
using Kestrane.Telemetry;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The loyalty program, if the server has one. It starts with the board and appears once its gateway has answered;
/// the game never waits for it.
/// </summary>
internal sealed class LoyaltyFacade(
    Client client, Player player, TitleData titleData, ShopManager shop, QuietBoard board, SeasonPassManager seasonPass,
    MultiOffersManager multiOffers, AutoPlayManager autoPlay, UiEventManager uiEvents, RewardLinkManager links,
    DeepLinkPopupQueue popupQueue, PageManager pages, IslandRushManager rush, GameConfig config, GameHost host)
    : IFeature, ILiteModeHandler, IDisposable
{
    private const string FEATURE_FLAG_ENABLED_KEY = "loyalty_points_enabled";
    private const string FEATURE_FLAG_CONFIG_KEY = "loyalty_points_configuration";
    private const string POPUP_FLAG_CONFIG_KEY = "loyalty_points_popup_configuration";

    /// <summary>
    /// Kept in order of creation and released in reverse, because later parts use earlier ones: the
    /// introduction detaches from the view before the view itself is disposed.
    /// </summary>
    private readonly List<IDisposable> parts = [];
    private LoyaltyManager? loyaltyManager;
    private LoyaltyViewManager? viewManager;
    private Action? bringRewards;

    public void OnSceneLoaded(Router router)
    {
        if (titleData.GetDeserializedValue<bool>(FEATURE_FLAG_ENABLED_KEY))
            Tracer.Instance.RunAsync("InitializeLoyalty", () => Start(router)).Forget("Starting the loyalty program");
    }

    public void OnReturn()
    {
        // After a failed login the manager is still set but has no client, so this call returns
        // without a request.
        loyaltyManager?.RefreshStatusAndNotifications();
        bringRewards?.Invoke();
    }

    public Task EnterLiteMode() => UpdateBadge();
    public Task ExitLiteMode() => UpdateBadge();

    public void Dispose()
    {
        foreach (IDisposable part in parts.AsEnumerable().Reverse())
            part.Dispose();
    }

    private async Task Start(Router router)
    {
        LoyaltyFeatureFlagConfig terms = titleData.GetDeserializedValue<LoyaltyFeatureFlagConfig>(FEATURE_FLAG_CONFIG_KEY) ?? new();
        // The popup needs an explicit "enabled": a missing setting gives null, which isn't equal
        // to true.
        var model = new LoyaltyModel
        {
            DynamicImages = terms.images,
            IsNeedToShowPopup = titleData.GetDeserializedValue<LoyaltyPopupFeatureFlagConfig>(POPUP_FLAG_CONFIG_KEY)?.enabled == true
        };
        LudixLoyaltyClientFactory factory =
            Add(new LudixLoyaltyClientFactory(client, player, pages, config, SynchronizationContextUiThreadDispatcher.CaptureCurrent(), host));
        // Stored and added before the login is awaited, so that Dispose can cancel a login that is
        // still under way.
        loyaltyManager = Add(new LoyaltyManager(client, model, factory, host));
        if (!await loyaltyManager.Start(router))
            return;

        var analytics = new LoyaltyAnalyticsHandler(model);
        string otherWay = config.Platform.AppStore.IsSupported ? ", or as soon as you buy something" : "";
        // With ftueMaxLevel 12 and a supported store, this reads "The club opens its door on
        // island 12, or as soon as you buy something."
        string wayIn = $"The club opens its door on island {terms.ftueMaxLevel}{otherWay}.";
        viewManager = Add(new LoyaltyViewManager(player, model, loyaltyManager, analytics, autoPlay, uiEvents, wayIn));
        viewManager.Show(router);
        // Created before the monitor starts, so that it hears a level-up announced from then on.
        // The request for the app's start comes last, because it reads IsAvailable at once and
        // isn't repeated if refused.
        LoyaltyFTUEManager introduction =
            Add(new LoyaltyFTUEManager(client, model, viewManager, board, seasonPass, multiOffers, rush, host));
        Add(new LoyaltyAvailabilityMonitor(player, model, terms)).Start();
        introduction.RequestStart(LoyaltyFTUEManager.SOURCE_APP_LOAD);

        var prizes = new LoyaltyPrizeManager(model, loyaltyManager, viewManager, introduction, analytics, host);
        (shop.GrantLoyalty, shop.WillShowLoyalty) = (prizes.Grant, prizes.WillShowPopup);
        var rewards = new LoyaltyRewardDelivery(client, links, popupQueue, host);
        // One delegate serves three occasions: now, for rewards left waiting earlier; after the
        // page closes, for those just bought; and on return to the game. Calls during a running
        // delivery are ignored by Bring.
        bringRewards = () => rewards.Bring(router.UntilDestroyed);
        loyaltyManager.WidgetClosed += bringRewards;
        bringRewards();
    }

    /// <summary>
    /// Returns the part, so that it can be created, registered and assigned in one expression.
    /// </summary>
    private T Add<T>(T part) where T : IDisposable
    {
        parts.Add(part);
        return part;
    }

    private Task UpdateBadge()
    {
        viewManager?.UpdateBadge();
        return Task.CompletedTask;
    }
}
