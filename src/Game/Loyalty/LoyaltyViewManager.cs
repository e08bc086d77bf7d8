using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the program's badge, its banner in the store, and its popups.</summary>
/// <param name="wayIn">The text that tells players how to get access to the program.</param>
internal sealed class LoyaltyViewManager(
    Player player, LoyaltyModel model, LoyaltyManager loyaltyManager, LoyaltyAnalyticsHandler analytics, AutoPlayManager autoPlay,
    UiEventManager uiEvents, string wayIn) : IDisposable
{
    private const string BADGE = "loyaltyBadge", BANNER = "loyaltyBanner";
    private const string ENTRY_POPUP_ID = "LoyaltyEntryPopup", INFO_POPUP_ID = "LoyaltyInfoPopup", PRIZE_POPUP_ID = "LoyaltyPrizePopup";
    private const string NEEDS_QUIET = "The club opens its door as soon as you take a little break.";

    private Router router = null!;
    private LoyaltyBadge? badge;
    private Interactable banner = null!;

    /// <summary>Cancels the wait for a tap on the badge.</summary>
    private CancellationTokenSource? highlight;

    /// <summary>The introduction has ended.</summary>
    public event Action? OnFTUECompleted;

    /// <summary>Adds the badge and the store's banner. Call it once the program has answered.</summary>
    public void Show(Router router)
    {
        this.router = router;
        badge = router.Put(Place.Right4, BADGE, new LoyaltyBadgeLayout());
        badge.OnClick.Add(() => Press(Enter));
        badge.OnLockedClick.Add(() => Press(TellWhyLocked));
        banner = AddBanner(router.Find<StorePage>("storePage")!);
        banner.OnClick.Add(loyaltyManager.OpenWidget);
        AddFlight(Currencies.LOYALTY_POINTS, "loyaltyPoints", "medalGold", badge.credits);
        AddFlight(Currencies.REDEEM_POINTS, "redeemPoints", "clubPoint", badge.counter!);
        Dress();

        SetInteractable(!uiEvents.IsBlocked);
        uiEvents.OnSetInteractable += SetInteractable;
        model.OnStatusChanged += UpdatePoints;
        model.OnNotificationCountChanged += UpdateNotifications;
        model.OnAvailabilityUpdated += UpdateAvailability;
        loyaltyManager.WidgetClosed += UpdateTier;
        loyaltyManager.OnWidgetFailed += OpenInfoPopup;

        UpdatePoints();
        UpdateNotifications();
        UpdateTier();
        UpdateBadge();
    }

    public void Dispose()
    {
        if (badge == null)
            return;

        uiEvents.OnSetInteractable -= SetInteractable;
        model.OnStatusChanged -= UpdatePoints;
        model.OnNotificationCountChanged -= UpdateNotifications;
        model.OnAvailabilityUpdated -= UpdateAvailability;
        loyaltyManager.WidgetClosed -= UpdateTier;
        loyaltyManager.OnWidgetFailed -= OpenInfoPopup;
        highlight?.Cancel();
    }

    /// <summary>Hides the badge in lite mode.</summary>
    public void UpdateBadge()
    {
        if (badge == null)
            return;

        badge.SetActive(model.IsFeatureEnabled && model.IsAvailable && !player.IsInLiteMode);
        badge.Lock(model.IsLocked || !model.IsFTUECompleted);
        banner.SceneObject.SetActive(model.IsOpen);
    }

    /// <summary>Introduces the program in a popup, then points at the badge until the player taps it or the time is over.</summary>
    public async Task OpenEntryPopupAndStartFTUE(float ftueDuration, string source)
    {
        await Open(ENTRY_POPUP_ID, LoyaltyAnalyticsHandler.NAME_ENTRY_POPUP, source);

        await badge!.ShowUnlocking();
        badge.Lock(false);
        badge.StartFTUE();
        highlight = CancellationTokenSource.CreateLinkedTokenSource(router.UntilDestroyed);
        await badge.Clock.Delay(ftueDuration, highlight.Token).WhenOver();
        if (!highlight.IsCancellationRequested)
            CompleteFTUE();
    }

    public Task OpenPrizePopup(long loyaltyPoints, long redeemPoints) => Open(
        PRIZE_POPUP_ID, LoyaltyAnalyticsHandler.NAME_PRIZE_POPUP, render: popup => ((LoyaltyPrizePopUp)popup).Render(loyaltyPoints, redeemPoints));

    /// <summary>Lets points fly to the badge.</summary>
    public Task Fly(IReadOnlyDictionary<string, long> points, Transform? origin) => router.prizeGranter.GrantPrize(points, origin);

    /// <summary>
    /// Prepares the flight of one kind of points. In the store, where most points are bought, the badge is hidden, so they fly to the board's tab.
    /// </summary>
    private void AddFlight(string code, string flight, string picture, Counter counter)
    {
        router.prizeGranter.Add(code, flight, picture, counter);
        router.prizeGranter.FindGrantablePrize(code)!.tab = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME);
    }

    /// <summary>Puts the server's pictures on the badge and the banner. Popups get theirs when they open.</summary>
    private void Dress()
    {
        if (model.DynamicImages is not { } images)
            return;

        badge!.Images = images;
        banner.SceneObject.Get<DynamicImageHolder>()!.CreateAssets(images).Forget("Showing the loyalty program's banner");
        foreach (string code in (string[])[Currencies.LOYALTY_POINTS, Currencies.REDEEM_POINTS])
            router.prizeGranter.Dress(code,
                [.. images.Where(image => (image.GetValueOrDefault("id") as string)?.Contains(code, StringComparison.Ordinal) == true)]);
    }

    private void OpenInfoPopup(string reason) =>
        Open(INFO_POPUP_ID, LoyaltyAnalyticsHandler.NAME_INFO_POPUP, text: reason).Forget("Telling why the loyalty program is closed");

    private async Task Open(string id, string name, string? source = null, string? text = null, Action<PopUp>? render = null)
    {
        PopUp popup = await router.popUps.FindOrThrow<PopUp>(id);
        await popup.Render(model.DynamicImages, text, null, null);
        render?.Invoke(popup);
        analytics.TrackPopupOpened(name, source);
        await router.popUps.OpenAndBlockUntilDeactivated(popup);
        analytics.TrackPopupClosed(name);
    }

    /// <summary>Keeps the badge pressable during auto-play, so that a press can stop it.</summary>
    private void SetInteractable(bool isInteractable) => badge!.SetInteractable(isInteractable || router.buildButton.IsAutoPlayOn);

    /// <summary>Runs the badge's action, unless auto-play is on: then the press only stops auto-play.</summary>
    private void Press(Action action)
    {
        analytics.TrackBadgeClicked();
        if (router.buildButton.IsAutoPlayOn)
            autoPlay.StopAutoPlay();
        else
            action();
    }

    private void Enter()
    {
        highlight?.Cancel();
        CompleteFTUE();
        loyaltyManager.OpenWidget();
    }

    /// <summary>The program may be open already, and its introduction still waits for a quiet board.</summary>
    private void TellWhyLocked() => OpenInfoPopup(model.IsLocked ? wayIn : NEEDS_QUIET);

    private void CompleteFTUE()
    {
        badge!.CompleteFTUE();
        OnFTUECompleted.Raise();
        UpdateBadge();
    }

    private void UpdatePoints() => badge!.counter!.SetValue(model.Status.RedeemPoints, 0);
    private void UpdateNotifications() => badge!.SetNotification(model.NotificationCount);

    /// <summary>The badge shows a new tier only after the page was closed, because the page shows the rise itself.</summary>
    private void UpdateTier() => badge!.SetImageTierLevel(model.Status.CurrentTierLevel);

    private void UpdateAvailability(LoyaltyAvailabilityChangeReason reason) => UpdateBadge();

    /// <summary>Adds the banner to the store, below the merchant's offer.</summary>
    private static Interactable AddBanner(StorePage store)
    {
        Interactable banner = store.offerPlace.Parent!.Add(new LoyaltyStoreBannerLayout()).Hidden();
        banner.SceneObject.Name = BANNER;
        banner.Transform.SiblingIndex = store.offerPlace.SiblingIndex + 1;
        return banner;
    }
}
