using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>
/// Lets the player exchange a joker for any card. A player who closes the popup keeps the joker, and is asked again later. Until then, the
/// album's page leads back to it.
/// </summary>
public sealed class JokerCards : IFeature, IDisposable
{
    private const string JOKER_RECEIVE_POPUP = "jokerReceivePopup", JOKER_CHOOSE_POPUP = "jokerChoosePopup", CARD_CONFIRM_POPUP = "cardConfirmPopup";

    private readonly EventFrame frame;
    private readonly CardsCollection cards;
    private readonly SeasonalAlbumsManager albums;
    private readonly CardArrivals arrivals;
    private readonly AlbumTab tab;
    private readonly CollectionAnalyticsHelper analytics;
    private Task offering = Task.CompletedTask;

    public JokerCards(
        EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, CardArrivals arrivals, AlbumTab tab,
        CollectionAnalyticsHelper analytics)
    {
        (this.frame, this.cards, this.albums, this.arrivals, this.tab, this.analytics) = (frame, cards, albums, arrivals, tab, analytics);
        tab.OnJokerClick += OfferKept;
    }

    private Popups Popups => frame.Router.popUps;
    private bool CanOffer => HasJokerCard() && albums.IsAvailable() && !albums.IsDuringPreRelease();

    public void Dispose() => tab.OnJokerClick -= OfferKept;

    public bool HasJokerCard() => cards.HasConsumableCard(CardsCollection.JOKER_CARD);

    /// <summary>Called when the player gets a joker. Completes when the joker is used or kept.</summary>
    public async Task Offer(PrizeOccasion occasion)
    {
        frame.Player.JokerCardReceived();
        analytics.SendEvent("joker_received", ("source", occasion.Source), ("source_id", occasion.SourceId));
        await Popups.Show<PopUp>(JOKER_RECEIVE_POPUP, Announce);
        if (await Prepare() is not { } choice)
            return;

        await Popups.OpenAndBlockUntilDeactivated(choice.Popup);
        await choice.Exchange();
    }

    /// <summary>The player comes back to a joker that they have kept.</summary>
    private void OfferKept()
    {
        if (offering.IsCompleted && !arrivals.IsBusy && CanOffer)
            (offering = Offer()).Forget("Offering a joker that was kept");

        async Task Offer()
        {
            if (await Prepare() is not { } choice)
                return;

            await Popups.OpenAndBlockUntilDeactivated(choice.Popup);
            await arrivals.Run("Using a joker", choice.Exchange);
        }
    }

    private Task Announce(PopUp popup) => popup.Render(albums.Event?.DynamicImages, null, null, timer: null);

    private async Task<Choice?> Prepare()
    {
        if (await Popups.FindAsync(JOKER_CHOOSE_POPUP) is not JokerCardPopup popup)
            return null;

        var choice = new Choice(this, popup);
        analytics.SendEvent(
            "joker_popup_open", ("checkbox", GetJokerPopupToggleString(popup)), ("sets_status", analytics.GetCompletedSetsStatus()));
        return choice;
    }

    private void RenderJokerPopup(JokerCardPopup popup, bool showAllSets) => popup.StartRoutine(popup.RenderRoutine(
    [
        .. cards.GetAvailableCardSets(showAllSets).Where(set => set.SetType != Set.TYPE_MID_CHASE)
            .Select(set => new Dictionary<string, object?>(set.ConvertToDictionary()) { ["cards"] = set.Cards.ConvertAll(Describe) }),
    ]));

    /// <summary>Says whether a friend has sent the card, because a joker would then be wasted on it.</summary>
    private Dictionary<string, object?> Describe(Card card) => new(card.ToDictionary()) { [CardItem.IS_IN_POST] = cards.IsInPost(card.ItemId) };

    private static string GetJokerPopupToggleString(JokerCardPopup popup) =>
        popup.ShowCardsInInventory ? "only_show_cards_i_dont_have" : "show_all";

    /// <summary>One opening of the popup in which the player picks a card.</summary>
    private sealed class Choice
    {
        private readonly JokerCards owner;
        private readonly SeasonalAlbums? album;
        private Card? wanted;
        private Task asking = Task.CompletedTask;

        public Choice(JokerCards owner, JokerCardPopup popup)
        {
            (this.owner, Popup, album) = (owner, popup, owner.albums.IsAvailable() ? owner.albums.Event : null);
            owner.albums.KeepFor(popup, AfterEnd.Cards);
            popup.WhileOpen(popup.OnPlayerTakeCard, id =>
            {
                if (asking.IsCompleted)
                    (asking = Ask(id)).Forget("Asking which card a joker becomes");
            });
            popup.WhileOpen(popup.OnNewCardToggle, Toggle);
            owner.Popups.OnPopupOpen(popup, () => owner.RenderJokerPopup(popup, showAllSets: true));
        }

        public JokerCardPopup Popup { get; }

        /// <summary>Exchanges the joker after the popup has closed.</summary>
        public async Task Exchange()
        {
            if (wanted is not { } card || album == null || owner.albums.Event != album || !owner.HasJokerCard())
                return;

            await owner.Popups.WithLoader(owner.cards.ConsumeCard(CardsCollection.JOKER_CARD, card.ItemId, ""));
            owner.analytics.SendEvent("joker_card_confirm", ("card", card), ("set", owner.cards.GetSetById(card.SetId)));
            await owner.arrivals.ShowCard(card);
        }

        private void Toggle(bool showAllSets)
        {
            owner.RenderJokerPopup(Popup, showAllSets);
            owner.analytics.SendEvent("joker_checkbox", ("checkbox", GetJokerPopupToggleString(Popup)));
        }

        /// <summary>Asks for confirmation on top of the popup, which stays open if the player declines.</summary>
        private async Task Ask(string cardId)
        {
            if (owner.cards.FindCard(cardId) is not { } card)
                return;

            owner.analytics.SendEvent("joker_card_chosen", ("card", card), ("set", owner.cards.GetSetById(card.SetId)));
            bool isSure = false;
            if (await owner.Popups.FindAsync(CARD_CONFIRM_POPUP) is CardChooseConfirmPopup question)
            {
                question.WhileOpen(question.OnConfirmButton, () => isSure = true);
                question.Render(owner.Describe(card), overrideCountCheck: true);
                owner.albums.KeepFor(question, AfterEnd.Cards);
                await owner.Popups.OpenAndBlockUntilDeactivated(question);
            }

            if (isSure)
            {
                wanted = card;
                Popup.Close();
            }
            else
                Popup.EnableTakeButton();
        }
    }

    /// <summary>Asks players who have kept a joker to pick a card.</summary>
    [Follows(EventType.AppLoad)]
    [Follows(EventType.LevelAchieved)]
    public sealed class JokerChoosePopupPredicate(JokerCards jokers) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
            Task.FromResult(jokers.CanOffer ? 1 : 0);

        public override async Task<PopUp?> Render(EventType eventsType)
        {
            if (await jokers.Prepare() is not { } choice)
                return null;

            // One of the next popups may lead into an event's scene, where neither the new card nor its prizes could be seen.
            return jokers.Popups.HoldOnceClosed(choice.Popup, () => jokers.arrivals.Run("Using a joker", choice.Exchange), "Using a joker");
        }
    }

    /// <summary>On a new island, reminds players who have kept a joker, before the popup that asks them to pick a card.</summary>
    [Follows(EventType.LevelAchieved)]
    public sealed class JokerReceivedPopupPredicate(JokerCards jokers) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
            Task.FromResult(jokers.CanOffer ? 1 : 0);

        public override async Task<PopUp?> Render(EventType eventsType)
        {
            PopUp? popup = await jokers.Popups.FindAsync(JOKER_RECEIVE_POPUP);
            if (popup != null)
                await jokers.Announce(popup);
            return popup;
        }
    }
}
