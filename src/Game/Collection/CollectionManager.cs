using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>Gives the player cards from pillars, from packs, and as single prizes. Also loads the cards of the current album and chase.</summary>
public sealed class CollectionManager : IFeature, IBundleItemOwner, IBundleItemHandler, ICollectableRewardGranter, IUnlockableManager, IDisposable
{
    private const string PACK_POPUP = "packPopup", CARD_TOOLTIP_POPUP = "cardtooltipPopup", RECOMPLETE_POPUP_KEY = "albumRecomplete";
    private const float GRANT_PACK_GRACE_TIME = 0.5f, SECONDS_BEFORE_RETRY = 60f;

    private static readonly string[] kinds = ["PackTicket", Card.SEASONAL, Card.MID_CHASE, Card.CONSUMABLE];

    private readonly EventFrame frame;
    private readonly CardsCollection cards;
    private readonly SeasonalAlbumsManager albums;
    private readonly MidChaseManager chases;
    private readonly CollectionMidChaseHelper multiplier;
    private readonly CardArrivals arrivals;
    private readonly JokerCards jokers;
    private readonly AlbumTab tab;
    private readonly Collectables collectables;
    private readonly CollectionAnalyticsHelper analytics;

    /// <summary>Packs over which the server has failed. They are tried once more at the next press on a tab, and then at the next start.</summary>
    private readonly Queue<(CardPackTicket Pack, PrizeOccasion Occasion)> unopened = [];
    private Task starting = Task.CompletedTask, retrying = Task.CompletedTask;

    /// <summary>False while the events have started, but the album's page doesn't exist yet.</summary>
    private bool isOnBoard;

    /// <summary>The server may have granted a card for a turn that the game hasn't counted.</summary>
    private bool isCardMissing;

    public CollectionManager(
        EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, CollectionMidChaseHelper multiplier,
        CardArrivals arrivals, JokerCards jokers, AlbumTab tab, Collectables collectables, CollectionAnalyticsHelper analytics)
    {
        (this.frame, this.cards, this.albums, this.chases, this.multiplier) = (frame, cards, albums, chases, multiplier);
        (this.arrivals, this.jokers, this.tab, this.collectables, this.analytics) = (arrivals, jokers, tab, collectables, analytics);
        foreach (string kind in kinds)
        {
            frame.Prizes.AddOwner(kind, this);
            frame.Catalog.AddBundleItemHandler(kind, this);
        }
        albums.HasWork = () => arrivals.IsBusy;
        albums.OnAlbumActivate += StartSeasonalAlbum;
        albums.OnAlbumEnded += arrivals.EndAlbum;
        chases.OnMidChaseActivate += StartSeasonalAlbum;
        tab.OnOpenRecompletePopupClick += OnAlbumReCompleteButtonTapped;
        CardPreview.OnClick += ShowCardPopup;
    }

    public event Action? OnInitComplete
    {
        add => albums.OnInitComplete += value;
        remove => albums.OnInitComplete -= value;
    }

    public UnlockId UnlockId => UnlockId.Albums;
    public string UnlockPlayerPrefsKey => AlbumTab.SAW_COLLECTION_UNLOCK_ID;
    public int? StartingLevelAvailable => albums.StartingLevelAvailable;
    public bool IsEventActive => albums.IsEventActive;
    public bool HasIntroPopup => albums.ShowEntryPopup();

    string IFeature.LoadPhase => "cardsCollection.Fetch";

    /// <summary>Ends when the cards are loaded, or couldn't be. The server puts no others on pillars.</summary>
    public Task Loading { get; private set; } = Task.CompletedTask;

    public Task Load() => Loading = LoadCards();

    public void OnSceneLoaded(Router router)
    {
        isOnBoard = true;
        router.menuTabs.OnTabSelected.Add(_ => OpenLeftPacks().Forget("Opening packs that are left over"));
        StartSeasonalAlbum();
        if (albums.IsEventActive)
            analytics.SendEvent("login_status", ("sets_status", analytics.GetSetsStatus()));
    }

    public void Dispose()
    {
        albums.OnAlbumActivate -= StartSeasonalAlbum;
        albums.OnAlbumEnded -= arrivals.EndAlbum;
        chases.OnMidChaseActivate -= StartSeasonalAlbum;
        tab.OnOpenRecompletePopupClick -= OnAlbumReCompleteButtonTapped;
        CardPreview.OnClick -= ShowCardPopup;
    }

    /// <summary>Removes the padlock from the album's tab and page. <see cref="RenderIntroPopup"/> then leads the player there.</summary>
    public Task Unlock()
    {
        tab.UpdateSeasonalAlbumState();
        return Task.CompletedTask;
    }

    public Task<PopUp?> RenderIntroPopup() => albums.RenderEntryPopup();

    public bool IsAvailable() => albums.IsAvailable();

    /// <summary>The server uses the same rule to decide between a prize and its backup.</summary>
    public bool IsGrantingAvailable(IBundleItem item) => IsAvailable() && !albums.IsDuringPreRelease();

    public bool WillBeAvailable(int level) => albums.IsAvailableAt(level) && !albums.IsDuringPreRelease();

    public async Task Receive(IBundleItem item, PrizeOccasion occasion)
    {
        if (starting.IsFaulted)
            StartSeasonalAlbum();

        // Where only a chase couldn't begin, the album's own cards still come.
        if (albums.Event?.SetData.Keys.All(cards.Sets.ContainsKey) == true)
            await starting.WhenOver();
        else
            await starting;
        if (!IsAvailable())
            return;

        if (item is CardPackTicket pack)
            await arrivals.Run("Opening a pack of cards", () => OpenPack(pack, occasion, mayFail: true));
        else if (item is Card { IsConsumable: true } joker)
        {
            joker.Grant(occasion.GainSource, "");
            bool isOffer = occasion.GainSource is RewardGainSource.PromotionGame or RewardGainSource.PackPromotion or RewardGainSource.MultiOffer;
            analytics.SendCardEvent("card_granted", joker, set: null, occasion.GainSource, offerId: isOffer ? occasion.Source : null);
            await arrivals.Run("Using a joker", () => Take(joker, occasion));
        }
        else if (item is Card card)
        {
            cards.GrantCard(card, occasion.GainSource, "");
            await arrivals.Run("Giving a card", () => arrivals.ShowCard(card));
        }
    }

    /// <summary>The character has reached a pillar with a card. The turn waits until the player has seen the card and its prizes.</summary>
    public async Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        if (processTurnTask == null || (!isCardMissing && FindCard(collectableId) == null))
            return;

        try
        {
            await processTurnTask;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The turn has reported the failure.
            isCardMissing = true;
            return;
        }

        Card? card = FindCard(collectableId);
        if (isCardMissing)
        {
            await arrivals.CountAnew(card);
            isCardMissing = false;
        }

        if (card == null)
            return;

        await arrivals.Run("Giving a card that was found", async () =>
        {
            cards.GrantCard(card, RewardGainSource.GamePlay, "");
            CardArrivals.Arrival arrival = arrivals.Count(card);

            // The player gets one card whatever the bet, so the rest of the bet is paid back in steps.
            await frame.Prizes.GrantVirtualCurrencies(
                frame.Turns.Bet > 1 ? new Dictionary<string, long> { [Currencies.STEPS] = frame.Turns.Bet - 1 } : [],
                new PrizeOccasion(RewardGainSource.GamePlay, "card"));
            await arrivals.ShowCard(card, arrival);
        });
    }

    private async Task LoadCards()
    {
        if (frame.Player.IsInTutorial)
            return;

        try
        {
            // An album may have begun just now, with new cards.
            await frame.Liveops.WaitForPull();
            await cards.Fetch();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The cards are loaded again when the album begins.
            frame.Host.Report("Fetching the cards", failure);
        }
    }

    /// <summary>Shows the details of a card that was pressed in a list of prizes.</summary>
    private void ShowCardPopup(Dictionary<string, object?> cardData, Transform place) =>
        ShowTooltip(cardData, place).Forget("Showing a card's tooltip");

    private Card? FindCard(string collectableId) =>
        cards.FindCard(collectables.ById(collectableId)?.CardId);

    /// <summary>Loads missing cards and starts the album, or adds a chase to a running one.</summary>
    private void StartSeasonalAlbum()
    {
        if (isOnBoard && albums.IsAvailable() && starting.IsCompleted)
            (starting = Start()).Forget("Opening the album");
    }

    private async Task Start()
    {
        try
        {
            if (albums.Event!.SetData.Keys.Concat(chases.Event?.MidChaseSetIds ?? []).Any(id => !cards.Sets.ContainsKey(id)))
                await cards.Fetch();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Scenes.Find<GameManager>()?.SendEvent("InitCardsCollection_exception", failure.ToString());
            if (retrying.IsCompleted)
                (retrying = Retry()).Forget("Opening the album again");
            throw;
        }

        analytics.SendOnce(
            "event_joined", "event_joined_analytics", isMidChase: false,
            ("albums_completed", analytics.AlbumsCompleted), ("final_reward", analytics.FinalReward));
        if (chases.IsEventActive)
            analytics.SendOnce("mid_chase_event_joined", "mid_chase_joined_analytics", isMidChase: true);
        tab.ResetSawCollectionUnlockCondition();
        AddPictures();
        multiplier.OnMidChaseActivated();
        arrivals.BeginAlbum();
        tab.UpdateSeasonalAlbumState();
        tab.OnNewCollectionChange();
    }

    /// <summary>
    /// Loads the album's cards again until the server answers, because the album stays closed without them. If the player gets a card or pack
    /// sooner, they are loaded at once.
    /// </summary>
    private async Task Retry()
    {
        await frame.Clock.Delay(SECONDS_BEFORE_RETRY, frame.Router.UntilDestroyed);
        if (starting.IsFaulted)
            StartSeasonalAlbum();
    }

    /// <summary>Adds each set's pictures to its cards, behind their own.</summary>
    private void AddPictures()
    {
        foreach ((string id, List<Dictionary<string, object?>> images) in tab.GetMergedSetsAssetsData())
        {
            foreach (Card card in cards.Sets.GetValueOrDefault(id)?.Cards ?? [])
                card.Images.AddRange(images.Except(card.Images));
        }
    }

    private async Task OpenLeftPacks()
    {
        while (unopened.TryDequeue(out (CardPackTicket Pack, PrizeOccasion Occasion) left))
            await arrivals.Run("Opening a pack of cards again", () => OpenPack(left.Pack, left.Occasion, mayFail: false));
    }

    /// <param name="mayFail">The pack is tried again if the server fails over it.</param>
    private async Task OpenPack(CardPackTicket pack, PrizeOccasion occasion, bool mayFail)
    {
        tab.DelayBadge = true;
        try
        {
            (Dictionary<string, object?> found, CardArrivals.Arrival arrival) = await frame.Router.popUps.WithLoader(Grant(), GRANT_PACK_GRACE_TIME);
            List<Dictionary<string, object?>> images = [.. pack.Images ?? [], .. albums.Event?.DynamicImages ?? []];
            await arrivals.Show<ChestRewardPopup>(
                PACK_POPUP, view => view.Render(pack.PackId!, found, frame.Player.GetBlueStars(), images));

            tab.DelayBadge = false;
            tab.OnNewCollectionChange();
            await arrivals.Pay(arrival);
            foreach (Card joker in arrival.Cards.Where(card => card.IsConsumable))
                await jokers.Offer(occasion);
        }
        finally
        {
            tab.DelayBadge = false;
        }

        async Task<(Dictionary<string, object?>, CardArrivals.Arrival)> Grant()
        {
            Dictionary<string, object?> found;
            try
            {
                found = await cards.GrantPack(
                    pack.PackId!, occasion.Source ?? "", Catalog.ConvertEntryPointToString(occasion.GainSource), occasion.ItemPrice);
            }
            catch (Exception failure) when (mayFail && failure is not OperationCanceledException)
            {
                unopened.Enqueue((pack, occasion));
                throw;
            }

            var list = (List<Dictionary<string, object?>>)found["card_list"]!;
            found["card_list"] = list.OrderBy(card => card["isMidChase"] is true).ToList();
            Card[] together = [.. list.Select(card => cards.GetCardById((string)card["id"]!))];
            if (together.Where(card => !card.IsConsumable).MaxBy(card => card.Rarirty) is { } rarest)
                found["sign"] = cards.GetSetById(rarest.SetId)?.ConvertToDictionary().FindPicture();
            return (found, arrivals.Count(together));
        }
    }

    private async Task Take(Card joker, PrizeOccasion occasion)
    {
        await arrivals.Pay(arrivals.Count(joker));
        await jokers.Offer(occasion);
    }

    private void OnAlbumReCompleteButtonTapped() => OfferNewBeginning().Forget("Offering to begin the album anew");

    /// <summary>Begins the album again only when the player presses the popup's button; closing the popup keeps the full album.</summary>
    private async Task OfferNewBeginning()
    {
        Popups popups = frame.Router.popUps;
        if (arrivals.IsBusy || !cards.IsAllSetsCompleted() || !albums.AllowUserToReCompleteAlbum())
            return;

        bool isWanted = false;
        await popups.Show<PopUp>(RECOMPLETE_POPUP_KEY, async popup =>
        {
            await popup.Render(albums.Event!.DynamicImages, null, null, timer: null);
            popup.WhileOpen(popup.OnActionButtonClicked, () => isWanted = true);
            albums.KeepFor(popup);
            analytics.SendEvent("recomplete_popup_opened");
        });
        if (!isWanted)
            return;

        await arrivals.Run("Beginning the album anew", async () =>
        {
            await popups.WithLoader(frame.Client.ReCompleteAlbum());
            await arrivals.BeginAnew();
        });
    }

    private async Task ShowTooltip(Dictionary<string, object?> cardData, Transform place)
    {
        Popups popups = frame.Router.popUps;
        if (await popups.FindAsync(CARD_TOOLTIP_POPUP) is not CardPopup popup)
            return;

        await popup.Render(cardData);
        await popups.Open(popup);
        await popup.MoveAvatar(place);
    }
}
