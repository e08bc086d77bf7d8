using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>
/// Handles the results of new cards, wherever they come from: stars, prizes for full sets, the album's bar, the prize for the whole album. The server
/// has paid all of them already. If a step fails, the flow still ends, and the player can go on.
/// </summary>
public sealed class CardArrivals(
    EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, CollectionMidChaseHelper multiplier,
    AlbumTab tab, Collectables treasures, TurnManager turns, PlayerActionObserver actions, CollectionAnalyticsHelper analytics,
    MissedPrizes missed) : IFeature, ITellsMoments, IDisposable
{
    public const string COLLECTION_CARD_POPUP = "collectingCard", SET_COMPLETE_POPUP = "setComplete";

    /// <summary>The ids of the prizes that fly to the album's tab. Neither is a currency.</summary>
    public const string CARDS = "Card", CHASE_CARDS = "MidChaseCard";

    private const string ALBUM_COMPLETE_POPUP = "albumComplete";

    private readonly Dictionary<string, Turnstile> stages = [];
    private readonly AlbumBar bar = new(frame, cards, albums, tab, analytics);
    private Dictionary<string, long>? bankBefore;

    /// <summary>The prize for the whole album, until the player gets it. Prizes of its sets can still raise it.</summary>
    private CatalogItem? albumPrize;
    private int flows;
    private bool isUncertain, isGone, hasCompletedSet, albumRewardClaimed;

    /// <summary>Raised after a full set, because popups may follow it.</summary>
    public event Action<Moment>? OnMoment;

    /// <summary>Raised when the first flow begins and when the last one has ended.</summary>
    public event Action? OnCollectionPackStart, OnCollectionPackEnd;

    /// <summary>Raised with the currencies that new cards have brought.</summary>
    public event Action<IReadOnlyDictionary<string, long>>? OnCardsGrantedWithVc;

    /// <summary>The player has got a set's prize.</summary>
    public event Action<Set>? OnSetGranted;

    public bool IsBusy => flows > 0;

    public void OnSceneLoaded(Router router) =>
        missed.TellAtStart(router, WaitingSources.ALBUM, AlbumPrizeLeftLayout.ID, RewardGainSource.Album, WaitingSources.ALBUM);

    private Player Player => frame.Player;
    private Popups Popups => frame.Router.popUps;

    /// <summary>Call this when the album has started and its cards are loaded.</summary>
    public void BeginAlbum()
    {
        albumRewardClaimed = cards.IsAllSetsCompleted();
        bar.Begin();
    }

    public void EndAlbum() => bar.End();

    public void Dispose() => EndAlbum();

    /// <summary>Runs the steps that give new cards to the player. Steps must not wait for another flow, except for one that they start.</summary>
    public async Task Run(string what, Func<Task> steps)
    {
        if (flows++ == 0)
        {
            bankBefore = Player.virtualCurrency;
            frame.UiEvents.AddBlocker(this);
            OnCollectionPackStart.Raise();
        }
        try
        {
            await steps();
        }
        catch (OperationCanceledException)
        {
            // The board was closed. The next one starts with the server's data.
            isGone = true;
        }
        catch (Exception failure)
        {
            isUncertain = true;
            frame.Host.Report(what, failure);
        }
        finally
        {
            if (--flows == 0 && !isGone)
                await End();
        }
    }

    /// <summary>
    /// Fills and opens a popup, after the previous one of its kind has closed. Otherwise a second pack would replace the first one's cards before the
    /// player has seen them.
    /// </summary>
    public async Task Show<T>(string popup, Func<T, Task> render) where T : PopUp
    {
        if (!stages.TryGetValue(popup, out Turnstile? stage))
            stages[popup] = stage = new Turnstile();
        await stage.Enter(Popups.UntilDestroyed);
        try
        {
            await Popups.Show(popup, render);
        }
        finally
        {
            stage.Leave();
        }
    }

    /// <summary>Determines what a single card brings. Call this before the player's cards or bank change again.</summary>
    public Arrival Count(Card card) => Count([card], collected => collected is [var gain]
        ? CardRewards.OfOne(gain, treasures.OfCard(card.ItemId)?.GetVcs(Player.GetLevelForMultiplier()) ?? CardRewards.OfPack(collected)) : []);

    /// <summary>Determines what the cards of a pack bring.</summary>
    public Arrival Count(IReadOnlyCollection<Card> together) => Count(together, CardRewards.OfPack);

    private Arrival Count(IReadOnlyCollection<Card> together, Func<IReadOnlyList<CardGain>, Dictionary<string, long>> count)
    {
        Card[] collected = [.. together.Where(card => !CardsCollection.SPECIAL_SET_IDS.Contains(card.SetId))];
        Card[] found = [.. collected.Distinct().Where(card => card.Count == collected.Count(other => other == card))];
        Dictionary<string, long> won = count([.. collected.Select(card => new CardGain(card.ItemId, card.Rarirty, card.Count))]);
        multiplier.OnCardsReceived(found.Any(card => card.Id == Card.MID_CHASE));
        return new Arrival(together, won,
        [
            .. cards.Sets.Values.Where(set => set.IsCompleted && set.Cards.Any(found.Contains)).OrderBy(set => set.SetType == Set.TYPE_MID_CHASE),
        ], found.Length > 0 ? ClaimAlbumPrize() : null);
    }

    /// <summary>
    /// Replaces the cards with the server's, except for the one that is still to be given. The server has paid for the others already.
    /// </summary>
    public async Task CountAnew(Card? toGive = null)
    {
        await cards.CountAnew();
        toGive?.Count -= 1;
        if (albums.Event != null)
            BeginAlbum();
    }

    /// <summary>Shows a new card, and pays what it brings.</summary>
    /// <param name="arrival">The result of <see cref="Count(Card)"/>, if anything has changed since that call.</param>
    public async Task ShowCard(
        Card card, Arrival? arrival = null, string cardPopup = COLLECTION_CARD_POPUP, string setPopup = SET_COMPLETE_POPUP)
    {
        arrival ??= Count(card);
        await Show<CollectionCardPopup>(
            cardPopup, view => view.Render(card.ToDictionary(), albums.Event?.DynamicImages, frame.Player.GetBlueStars()));
        await Pay(arrival, setPopup);
    }

    /// <summary>Completes when the player has got everything that the cards bring.</summary>
    /// <param name="setPopup">The popup for a full set.</param>
    public async Task Pay(Arrival arrival, string setPopup = SET_COMPLETE_POPUP)
    {
        var flown = arrival.Cards.CountBy(card => card.Id == Card.MID_CHASE ? CHASE_CARDS : CARDS)
            .ToDictionary(kind => kind.Key, kind => (long)kind.Value);
        Task flight = frame.Router.prizeGranter.GrantPrize(flown);
        await frame.Prizes.GrantVirtualCurrencies(
            arrival.Won.Where(amount => amount.Value > 0).ToDictionary(), new PrizeOccasion(RewardGainSource.Album, "cards"));
        await flight;
        OnCardsGrantedWithVc.Raise(arrival.Won.Concat(flown).ToDictionary());
        foreach (Card card in arrival.Cards)
        {
            actions.DispatchAction(new PlayerActionData(
                card.Id == Card.MID_CHASE ? PlayerActionType.COLLECT_STICKERS : PlayerActionType.COLLECT_CARDS, 1, Rarity: card.Rarirty));
        }

        foreach (Set set in arrival.Completed)
            await CompleteSet(set, setPopup);
        if (multiplier.IsApplyingInProgress)
        {
            multiplier.OnMultiplierApplied();
            await tab.ShowMultiplier(goThere: chases.IsEventVisible);
        }
        await bar.Fill();
        if (arrival.AlbumPrize is not { } prize || albums.Event is not { } album)
            return;

        if (prize == albumPrize)
            await CompleteAlbum(album, prize);
        else
            await GrantAlbumPrize(album, prize, "New cards complete!");
    }

    /// <summary>Empties the album after the player has begun it again.</summary>
    public async Task BeginAnew()
    {
        cards.ResetAlbumSets();
        albums.AlbumReCompletion();
        albums.WonChase ??= chases.FindRaise();
        albumRewardClaimed = false;
        bar.Begin();
        tab.ReCompleteAlbum();
        if (multiplier.IsWaitingRecompletion)
        {
            multiplier.OnMultiplierApplied();
            await tab.ShowMultiplier(goThere: false);
        }
        analytics.SendEvent("new_album_started");
    }

    private async Task CompleteSet(Set set, string popup)
    {
        hasCompletedSet = true;
        var data = new Dictionary<string, object?>(set.ConvertToDictionary())
        {
            ["dynamicImages"] = tab.GetMergedSetsAssetsData().GetValueOrDefault(set.Id),
            ["prizes"] = set.Prizes
        };
        await Show<SetCompletePopup>(popup, view => view.Render(data));
        missed.Strike(WaitingSources.OfSet(set.Id));
        analytics.SendEvent(
            "set_reward_collected", chases.IsMidChaseSet(set.Id),
            ("reward", PrizeManager.CreatePrizeAnalyticsDict(set.Prizes ?? [], includeGiftPrizes: false)));
        if (chases.IsMidChaseSet(set.Id))
            await chases.HandleSetCompleted(set.Id);
        else
            await albums.GrandSetCompletedPrizes(set.Id);
        OnSetGranted.Raise(set);
    }

    /// <summary>The prize for the whole album or, if a chase is completed later, what the chase adds to it.</summary>
    private CatalogItem? ClaimAlbumPrize()
    {
        if (albums.Event == null || !cards.IsAllSetsCompleted())
            return null;

        CatalogItem prize = albums.GetAlbumCompleteRewards();
        CatalogItem? bonus = albums.IsMidChaseApplied ? null : chases.FindBonus(prize);
        if (bonus != null)
            albums.ApplyMidChase();
        if (!albumRewardClaimed)
        {
            albumRewardClaimed = true;
            prize.AdditionalRewards = bonus;
            return albumPrize = prize;
        }
        if (albumPrize == null)
            return bonus;

        albumPrize.AdditionalRewards ??= bonus;
        return null;
    }

    private async Task CompleteAlbum(SeasonalAlbums album, CatalogItem prize)
    {
        await tab.EnterPage();
        albumPrize = null;
        await GrantAlbumPrize(album, prize, "Album complete!");
        if (albums.CompletionCount == 0)
            Player.OnAlbumCompleted();
        analytics.SendEvent("album_completed", ("albums_completed", analytics.AlbumsCompleted));
        tab.ShowCompletion();
    }

    private async Task GrantAlbumPrize(SeasonalAlbums album, CatalogItem prize, string header)
    {
        Dictionary<string, object?> shown = PrizeManager.CreatePrizeDictionary(
            prize.ResolvePrizes(album.VcMultipliersId, Player.GetLevel(), 1), setValue: true, includeGiftPrizes: true);

        await Show<AlbumCompletePopup>(ALBUM_COMPLETE_POPUP, view => view.Render(
            shown, sprite: null, activeExtraImage: false, album.DynamicImages, chases.IsMidChaseComplete() ? chases.Event!.DynamicImages : null,
            header, null));
        missed.Strike(WaitingSources.WHOLE_ALBUM, WaitingSources.CHASE);
        await frame.Prizes.GrantPrizes(prize, album.VcMultipliersId, RewardGainSource.Album, source: "albumComplete", sourceId: album.Id);
        analytics.SendEvent("grand_reward_collected", ("reward", PrizeManager.CreatePrizeAnalyticsDict(shown, includeGiftPrizes: false)));
    }

    /// <summary>Ends the last flow: compares the bank with the server's, and lets the player use the board again.</summary>
    private async Task End()
    {
        try
        {
            if (isUncertain)
            {
                isUncertain = false;
                turns.SettleSoon();
                await CountAnew();
            }
            else if (bankBefore != null)
                await frame.Prizes.CheckBank(bankBefore);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report("Comparing the cards' prizes with the server's", failure);
        }
        finally
        {
            (bankBefore, albumPrize) = (null, null);
            frame.UiEvents.RemoveBlocker(this);
            OnCollectionPackEnd.Raise();
        }

        chases.NotifyAllSetsCompletedIfNeeded();
        tab.SetAlbumInteractable(true);
        tab.Refresh();
        if (hasCompletedSet)
        {
            hasCompletedSet = false;
            OnMoment.Raise(new Moment(EventType.SetComplete));
        }
    }

    /// <param name="Won">Amounts by currency.</param>
    /// <param name="Completed">Sets that the cards have completed, those of the album first.</param>
    /// <param name="AlbumPrize">Null unless the cards have completed the album, or a chase beside it.</param>
    public sealed record Arrival(
        IReadOnlyCollection<Card> Cards, IReadOnlyDictionary<string, long> Won, IReadOnlyList<Set> Completed, CatalogItem? AlbumPrize);
}
