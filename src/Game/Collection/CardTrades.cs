using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>
/// Trades cards with friends: from the album's page, where the player picks friends, and from the inbox, where friends ask or send.
/// </summary>
public sealed class CardTrades : IFeature, IInboxPayloadManager, ITellsMoments, IDisposable
{
    private const string TRADING_CARDS_POPUP = "tradingPopup";
    private const string TRADING_CONFIRM_CARD_SELECTED_POPUP = "tradingConfirmCardSelectedPopup";
    private const string INBOX_TRADING_CONFIRM_CARD_SELECTED_POPUP = "inboxConfirmCardSelectedPopup";
    private const string CARD_SENT_MESSAGE = "cardSentMessage";
    private const string COLLECTION_CARD_POPUP_TRADING = "collectingCardTrading", SET_COMPLETE_POPUP_TRADING = "setCompleteITrading";

    private readonly EventFrame frame;
    private readonly CardsCollection cards;
    private readonly SeasonalAlbumsManager albums;
    private readonly CardArrivals arrivals;
    private readonly AlbumTab tab;
    private readonly LoginManager login;
    private readonly CollectionAnalyticsHelper analytics;

    /// <summary>Cards on their way to friends: the server hasn't answered yet, or can't say whether it has sent them.</summary>
    private readonly HashSet<(Card Card, string Friend)> leaving = [];

    public CardTrades(
        EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, CardArrivals arrivals, AlbumTab tab, LoginManager login,
        CollectionAnalyticsHelper analytics)
    {
        (this.frame, this.cards, this.albums, this.arrivals, this.tab) = (frame, cards, albums, arrivals, tab);
        (this.login, this.analytics) = (login, analytics);
        tab.OnCardSelected += OnCardSelected;
    }

    public event Action<Moment>? OnMoment;

    /// <summary>The player has signed in with Facebook, and goes on with the account that is linked there.</summary>
    public event Action? OnExistingFacebookUserLoggedIn;

    public string PayloadType => InboxData.TRADING_INBOX_TYPE;
    public InboxPayloadProvider PayloadProvider { get; } = new TradingInboxPayloadProvider();
    public Action<string>? RemoveItem { get; set; }

    private Popups Popups => frame.Router.popUps;
    private int FriendsCount => frame.Player.friendsInfo.Count;

    public int GetStartingLevelAvailable() => albums.Event?.StartingLevelAvailable ?? 0;

    public void Dispose() => tab.OnCardSelected -= OnCardSelected;

    public void OnItemTapped(string entryId, InboxPayload inboxPayload)
    {
        if (albums.IsAvailable() && inboxPayload is TradingInboxPayload trade && cards.FindCard(trade.card_id) is { } card)
            Answer(entryId, trade, card).Forget("Answering a friend who trades cards");
    }

    public TradeValidationState GetTradeValidationType(Card card) => !card.IsTradableByType() ? TradeValidationState.NotTradable
        : !card.IsTradable() ? TradeValidationState.CardGolden
        : CountLeft(card) switch
        {
            <= 0 => TradeValidationState.NoCard,
            1 => TradeValidationState.NeedMoreThanOneCard,
            _ => card.GetTradeCount() + leaving.Count >= cards.GetTradingConfig.trade_limit_per_user
                ? TradeValidationState.DailyTradeLimitReached : TradeValidationState.CardNormal
        };

    public bool IsSendValid(Card card) => albums.IsAvailable() && GetTradeValidationType(card) == TradeValidationState.CardNormal;

    public bool IsAskValid(Card card) => albums.IsAvailable() && card.IsTradable();

    private int CountLeft(Card card) => card.Count - leaving.Count(sent => sent.Card == card);

    private void OnCardSelected(string cardId) => Offer(cards.GetCardById(cardId)).Forget("Offering to trade a card");

    /// <summary>Lets the player choose what to do with the card, and with which friend.</summary>
    private async Task Offer(Card card)
    {
        analytics.SendEvent("card_clicked", ("card", card));
        string state = GetTradeValidationType(card).ToString();
        string? type = await Ask(TRADING_CONFIRM_CARD_SELECTED_POPUP, card, isGift: false);
        if (type is not (Trading.TRADE_TYPE_SEND or Trading.TRADE_TYPE_ASK))
            return;

        analytics.SendEvent(type == Trading.TRADE_TYPE_SEND ? "card_send_clicked" : "ask_for_card_clicked", ("card", card), ("result", state));
        await ShowFriends(card, type);
    }

    /// <summary>Completes when the popup has closed. Returns the trade that the player has chosen, if it is possible.</summary>
    private async Task<string?> Ask(string popupId, Card card, bool isGift)
    {
        string? type = null;
        await Popups.Show<TradingConfirmPopup>(popupId, view =>
        {
            view.Render(GetTradeValidationType(card), card.IsTradableByType());
            if (isGift)
                view.ShowCollect();
            view.Render(card.ToDictionary(), overrideCountCheck: false);
            view.OnCardSend += () => Choose(Trading.TRADE_TYPE_SEND, IsSendValid(card));
            view.OnCardAsked += () => Choose(Trading.TRADE_TYPE_ASK, IsAskValid(card));
            view.OnCardCollected += () => Choose(Trading.TRADE_TYPE_COLLECT, isValid: true);
            return Task.CompletedTask;

            void Choose(string wanted, bool isValid)
            {
                if (!isValid || type != null)
                    return;

                type = wanted;
                view.Close();
            }
        });
        return type;
    }

    private async Task ShowFriends(Card card, string type)
    {
        if (await Popups.FindAsync(TRADING_CARDS_POPUP) is not { } popup)
            return;

        TradingItemContainer list = popup.SceneObject.GetAllBelow<TradingItemContainer>().Single();
        analytics.SendEvent("friends_list_open", ("card", card), ("result", type), ("friends_count", FriendsCount));
        list.ClearEvents();
        list.OnSendTapped += friend => Trade(type, friend);
        list.OnAskTapped += friend => Trade(type, friend);
        list.OnFacebookButtonTapped += () => ConnectFacebook(popup, () => ShowFriends(card, type)).Forget("Connecting Facebook for trades");
        Popups.OnPopupOpen(popup, Render);
        list.OnAvatarTapped += ShowFriend;
        popup.OnceClosed(() =>
        {
            list.OnAvatarTapped -= ShowFriend;
            OnMoment.Raise(new Moment(EventType.TradingPopupClosed));
        });
        await Popups.Open(popup);

        void ShowFriend(Dictionary<string, object?> friend) => new AvatarTapHandler(Popups).AvatarTapped(friend);

        void Trade(string type, Dictionary<string, object?> friend) =>
            TradeCard(type, friend["id"] as string, card, Render).Forget("Trading a card");

        // Lists are rendered from the last entry to the first.
        void Render() => popup.StartRoutine(list.RenderRoutine(new TradingItemContainerData(
            [
                .. card.GetFriendsWithTradeStatus(type, frame.Player.friendsInfo).OrderBy(friend => friend.IsAvailable)
                    .ThenBy(friend => friend.IsOnline).ThenBy(friend => friend.LogoutTime).Select(friend => friend.ToDictionary()),
            ],
            type, card.GetTradeCount() + leaving.Count, CountLeft(card), cards.GetTradingConfig.trade_limit_per_user,
            frame.Player.HasFacebookId() || !login.isFacebookAvailable)));
    }

    /// <summary>Runs a trade once for each friend until it succeeds.</summary>
    /// <param name="restore">Updates the views after a failure.</param>
    private async Task TradeCard(string type, string? friendId, Card card, Action restore)
    {
        if (friendId == null || !frame.Player.friendsInfo.TryGetValue(friendId, out OtherPlayerInfo? friend)
            || card.PendingTradeExists(type, friendId) || !(type == Trading.TRADE_TYPE_SEND ? IsSendValid(card) : IsAskValid(card)))
            return;

        try
        {
            if (type == Trading.TRADE_TYPE_SEND)
                await Send(card, friendId, () => card.SendAndSaveTrade(friend));
            else
                await card.RequestAndSaveTrade(friend);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Note($"Sending or requesting a card failed: {failure.Message}");
            restore();
            return;
        }

        analytics.SendEvent(type == Trading.TRADE_TYPE_SEND ? "card_send_friends" : "ask_for_card_friends",
            ("card", card), ("result", type), ("friends_count", FriendsCount), ("friend_user_id", friendId));
    }

    /// <summary>Counts the card as sent before the server answers, so that the next press takes it into account.</summary>
    private async Task Send(Card card, string friendId, Func<Task> call)
    {
        leaving.Add((card, friendId));
        try
        {
            await call();
        }
        catch (TolvikException failure) when (failure.error == TolvikErrorCode.Unanswered)
        {
            // The friend may have the card, or get it at the next start, so nobody else can have it.
            throw;
        }
        catch
        {
            leaving.Remove((card, friendId));
            throw;
        }

        leaving.Remove((card, friendId));
        tab.RenderCardsView(cards.GetSetById(card.SetId));
    }

    private async Task Answer(string entryId, TradingInboxPayload trade, Card card)
    {
        bool isGift = trade.trade_action == Trading.TRADE_TYPE_COLLECT;
        if ((!isGift && trade.trade_action != Trading.TRADE_TYPE_SEND)
            || await Ask(INBOX_TRADING_CONFIRM_CARD_SELECTED_POPUP, card, isGift) != trade.trade_action)
            return;

        RemoveItem?.Invoke(entryId);
        if (isGift)
        {
            await arrivals.Run("Taking a friend's card", async () =>
            {
                await cards.GrantCardFromFriend(card, RewardGainSource.Friend, trade.addresser_id);
                await arrivals.ShowCard(card, null, COLLECTION_CARD_POPUP_TRADING, SET_COMPLETE_POPUP_TRADING);
            });
            return;
        }

        try
        {
            await Send(card, trade.addresser_id, () => frame.Player.friendsInfo.TryGetValue(trade.addresser_id, out OtherPlayerInfo? friend)
                ? card.SendAndSaveTrade(friend) : card.Send(trade.addresser_id));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // While the card is on its way, a note says so.
            frame.Host.Note($"A card that was asked for couldn't be sent: {failure.Message}");
            if (failure is not TolvikException { error: TolvikErrorCode.Unanswered })
                await Popups.Open(CardKeptLayout.ID);
            return;
        }

        analytics.SendEvent("card_send_inbox", ("card", card), ("friends_count", FriendsCount), ("friend_user_id", trade.addresser_id));
        if (await Popups.FindAsync(CARD_SENT_MESSAGE) is { } thanks)
            await Popups.Open(thanks);
    }

    private async Task ConnectFacebook(PopUp popup, Func<Task> showFriends)
    {
        switch (await Popups.WithLoader(login.LoginToFacebook(refreshToken: false, confirmAccountSwitch: true)))
        {
            case FacebookConnection.failed or FacebookConnection.linked:
                Popups.ContinueWithAfterEvent(EventType.TradingPopupClosed, () => showFriends().Forget("Showing friends who trade cards"));
                popup.Close();
                break;
            case FacebookConnection.login:
                OnExistingFacebookUserLoggedIn.Raise();
                break;
        }
    }
}
