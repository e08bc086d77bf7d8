using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>The album's tab in the main menu: its page, its badges, and the player's actions there.</summary>
public sealed partial class AlbumTab(
    EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, CollectionMidChaseHelper multiplier,
    TitleData titleData, MapManager map, DeviceNavigationManager navigation, CollectionAnalyticsHelper analytics, ILinks links,
    ShopManager shop, LevelChange levels) : IFeature, IDisposable
{
    internal const string SAW_COLLECTION_UNLOCK_ID = "SawUnlockCollectionPage";

    private const string SEASONAL_ALBUM_DEFAULT_ASSETS_KEY = "seasonal_album_default_assets_config";
    private const string INFO_POPUP_KEY = "infoPopup", INFO_POPUP_SUFFIX = "_InfoPopup";
    private const int NOT_SEEN = -1;

    private readonly List<Card> followed = [];
    private List<Dictionary<string, object?>> defaultArt = [];
    private CollectionPage page = null!;
    private MenuTab tab = null!;
    private CancellationTokenSource? tooltip;
    private bool onAlbumPage;

    /// <summary>The player wants to begin the full album again.</summary>
    public event Action? OnOpenRecompletePopupClick;

    /// <summary>The player wants to use a joker that they have kept.</summary>
    public event Action? OnJokerClick;

    public event Action<string>? OnCardSelected;

    internal GaeBar GaeBar => page.GaeBar;

    /// <summary>Holds the badge back while a pack is being opened, because its cards are counted before the player sees them.</summary>
    public bool DelayBadge { get; set; }

    private int StartingLevelAvailable => albums.Event?.StartingLevelAvailable ?? map.GetAlbumUnlockLevel();
    private string InfoPopupKey => albums.LiveopsID + INFO_POPUP_SUFFIX;

    public void OnSceneLoaded(Router router)
    {
        tab = router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!;
        page = router.SceneObject.GetAllBelow<CollectionPage>().Single();
        router.menuTabs.OnTabSelected.Add(selected => OnMenuTabSelected(selected).Forget("Showing the album"));
        router.menuTabs.OnTabSwitch.Add((_, previous) => LeaveTab(previous));
        router.popUps.OnActivatePopupsFromEventEnd += moment => CheckUnlockCollection(moment).Forget("Opening the album's tab");
        albums.OnAlbumEnded += OnAlbumTimeEnded;
        chases.OnPhaseChanged += PhaseChanged;
        levels.OnLevelSaved += LevelChanged;
        frame.UiEvents.OnSetInteractable += SetAlbumInteractable;
        cards.OnNewSets += Follow;
        Follow([.. cards.Sets.Values]);
        page.OnSetClickAction += OnSetOfCollectionClicked;
        page.OnSetCompleteAction += id => cards.Sets[id].IsNewCompleted = false;
        page.OnSetUnlockAction += id => cards.Sets[id].IsNewUnlocked = false;
        page.OnPreReleaseTimeEnded += UpdateSeasonalAlbumState;
        page.OnOpenInfoPopupClick += () => ShowInfo().Forget("Explaining the album");
        page.OnOpenMidChaseInfoPopupClick += () => analytics.SendEvent("album_info_popup_opened", isMidChase: true);
        page.OnOpenRecompletePopupClick += () => OnOpenRecompletePopupClick.Raise();
        page.OnJokerClick += () => OnJokerClick.Raise();
        foreach (CardsView view in (CardsView[])[page.cardsView, page.midChaseCardsView])
        {
            view.OnNotNewCards += OnCardsViewNotNewCards;
            view.OnCardSelected += id => OnCardSelected.Raise(id);
            view.OnBackButtonClick.Add(() => navigation.OnPopNavigateable(view));
        }
        UpdateSeasonalAlbumState();
    }

    public void Dispose()
    {
        albums.OnAlbumEnded -= OnAlbumTimeEnded;
        chases.OnPhaseChanged -= PhaseChanged;
        levels.OnLevelSaved -= LevelChanged;
        frame.UiEvents.OnSetInteractable -= SetAlbumInteractable;
        cards.OnNewSets -= Follow;
        foreach (Card card in followed)
            card.OnNewGranted -= OnNewCardGranted;
        tooltip?.Cancel();
    }

    public void UpdateSeasonalAlbumState()
    {
        SeasonalAlbums? album = albums.Event;
        bool isLocked = frame.Player.GetLevel() < StartingLevelAvailable;
        shop.AddUnlockLevelRequirements(ShopManager.CARDS_SECTION_ID, StartingLevelAvailable);
        page.UnlockLevel = StartingLevelAvailable;
        if (tab.IsLocked != isLocked)
            tab.Lock(isLocked);

        if (album == null || isLocked || frame.Player.ServerTime < album.StartDate)
        {
            if (isLocked)
                page.Lock(true);
            else
                page.UnavailableEvent.Raise();

            page.RenderNotActive(ReadDefaultArt());
            return;
        }

        if (albums.IsDuringPreRelease())
        {
            page.EventWillStartSoon.Raise();
            page.RenderPreReleaseTimer(ToLocal(album.StartDate.AddSeconds(album.PreReleaseDuration)));
        }
        else if (albums.IsAvailable())
        {
            page.Lock(false);
            ShowCompletion();
            tab.StartTimerOnTabButton(ToLocal(album.EndDate), onTimeEndedCallback: null);
            page.RenderCollectionPage(ToLocal(album.EndDate), ResolveAlbumPrizes(), album.TimerTextColor);
        }
        UpdateChaseBadge();
        Refresh();
    }

    /// <summary>The current prize for the whole album.</summary>
    public Dictionary<string, object?> ResolveAlbumPrizes() => (multiplier.IsMultiplierApplied
            ? chases.ApplyMultiplierIfEarned(albums.GetAlbumCompleteRewards()) : albums.GetAlbumCompleteRewards())
        .ResolvePrizes(albums.Event!.VcMultipliersId, frame.Player.GetLevel(), 1);

    public Dictionary<string, List<Dictionary<string, object?>>> GetMergedSetsAssetsData()
    {
        var merged = albums.GetSetsAssetsData();
        foreach ((string id, List<Dictionary<string, object?>> images) in chases.GetSetsAssetsData())
            merged[id] = images;
        return merged;
    }

    public void SetAlbumInteractable(bool isInteractable) => page.SetInteractable(isInteractable);

    public void Refresh() => RenderCollection("").Forget("Showing the album's cards");

    /// <summary>Completes when the animations for new and full sets have ended.</summary>
    public Task EnterPage() => page.EnterPage(cards.ConvertToDictionary());

    /// <summary>Shows the player how a completed chase raises the album's prize.</summary>
    public async Task ShowMultiplier(bool goThere)
    {
        if (albums.Event is not { } album)
            return;

        if (goThere)
            SilentTransitionToCollectionPage();
        await RenderCollection("");
        await page.PlayMidChaseCompletingAnimation();
        page.RenderCollectionPage(ToLocal(album.EndDate), ResolveAlbumPrizes(), album.TimerTextColor);
    }

    /// <summary>Empties the page when the player begins the album again.</summary>
    public void ReCompleteAlbum()
    {
        tooltip?.Cancel();
        tab.HideBadge();
        page.ReCompleteAlbum(ResolveAlbumPrizes());
        OnNewCollectionChange();
    }

    public void ShowCompletion() => (
        !cards.IsAllSetsCompleted() ? page.Available : albums.AllowUserToReCompleteAlbum() ? page.Completed : page.CompletedLast).Raise();

    /// <summary>Updates the number of new cards on the tab, and the page.</summary>
    public void OnNewCollectionChange()
    {
        if (DelayBadge)
            return;

        int newCards = cards.Cards.Count(card => card.IsNew && !CardsCollection.SPECIAL_SET_IDS.Contains(card.SetId));
        if (newCards > 0)
            tab.ShowBadge(newCards);
        else
            tab.HideBadge();
        if (albums.IsAvailable())
            Refresh();
    }

    /// <summary>
    /// Removes the tab's padlock at its level, even between two albums. During an album, the tab is updated when the album's cards are loaded.
    /// </summary>
    private void LevelChanged()
    {
        if (!albums.IsAvailable())
            UpdateSeasonalAlbumState();
    }

    private void OnNewCardGranted(Card card) => OnNewCollectionChange();

    private void OnCardsViewNotNewCards(string id)
    {
        if (cards.FindCard(id) is not { IsNew: true } card)
            return;

        card.IsNew = false;
        OnNewCollectionChange();
    }

    private void Follow(IReadOnlyList<Set> sets)
    {
        foreach (Card card in sets.SelectMany(set => set.Cards).Except(followed).ToArray())
        {
            followed.Add(card);
            card.OnNewGranted += OnNewCardGranted;
        }
    }

    private async Task RenderCollection(string source)
    {
        if (albums.Event is not { } album)
            return;

        // Prizes grow with the player's level.
        foreach (Set set in cards.Sets.Values)
            set.Prizes = chases.IsMidChaseSet(set.Id) ? chases.GetSetCompletionPrizes(set.Id) : albums.GetSetsCompletionPrizes(set.Id);

        if (source != "")
        {
            analytics.SendEvent(
                "world_open", ("source", source), ("final_reward", album.CompletionPrize), ("sets_status", analytics.GetSetsStatus()));
        }
        page.ShowJoker(albums.IsAvailable() && !albums.IsDuringPreRelease() && cards.HasConsumableCard(CardsCollection.JOKER_CARD));
        cards.SetAssetsData(GetMergedSetsAssetsData());
        await page.Render(new CollectionPageData(
            cards.ConvertToDictionary(), ResolveAlbumPrizes(), album.DynamicImages, multiplier.GetCollectionMidChaseData(ToLocal)));
        if (onAlbumPage)
            await EnterPage();
    }

    private List<Dictionary<string, object?>> ReadDefaultArt()
    {
        if (defaultArt.Count == 0 && titleData.GetDeserializedValue<Dictionary<string, object?>>(SEASONAL_ALBUM_DEFAULT_ASSETS_KEY) is { } art
            && art.Values.FirstOrDefault() is IEnumerable<object?> images)
            defaultArt = [.. images.OfType<Dictionary<string, object?>>()];
        return defaultArt;
    }

    private void OnAlbumTimeEnded()
    {
        tab.StopTimerOnTabButton();
        page.OnAlbumTimerEnded();

        // Others still read on which island it opens.
        if (!tab.IsLocked)
            page.EventHasRecentlyFinished.Raise();
    }

    private void PhaseChanged(MidChasePhase phase)
    {
        UpdateChaseBadge();
        Refresh();
        if (phase == MidChasePhase.Ended)
            page.midChaseSetsHolder.Hide();
    }

    /// <summary>Marks the tab while cards of the chase can be won, but only after the popup has announced the chase.</summary>
    private void UpdateChaseBadge()
    {
        if (!chases.IsProgressAllowed || chases.IsLocked || chases.IsMidChaseComplete()
            || (chases.GetTutorialType() != MidChaseTutorialType.None && !chases.IsTutorialQueued))
        {
            tab.HideNewBadge();
            tab.StopTimerOnTabButton(MenuTabConstants.CHASE_TIMER);
            return;
        }

        tab.ShowNews(chases.Event!.UninqueId);
        tab.StartTimerOnTabButton(MenuTabConstants.CHASE_TIMER, ToLocal(chases.Event!.ActiveEndDate), chases.TellPhase);
    }

    /// <summary>A second later, because countdowns leave out the rest of a second, and would end too early.</summary>
    private DateTime ToLocal(DateTime time) => frame.Clock.Provider.GetLocalNow().DateTime + (time - frame.Player.ServerTime).Add(TimeSpan.FromSeconds(1));
}
