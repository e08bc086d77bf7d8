using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Card = Kestrane.Tolvik.Card;

namespace Kestrane.Tarnhold;

/// <summary>
/// What follows when cards have come, wherever from: stars, full sets with their prizes, the album's bar, the whole album. The server has
/// paid the same already. Whatever fails on the way, each flow ends once, and the board goes on.
/// </summary>
public sealed class CardArrivals(
    EventFrame frame, CardsCollection cards, SeasonalAlbumsManager albums, MidChaseManager chases, CollectionMidChaseHelper multiplier,
    AlbumTab tab, Collectables treasures, TurnManager turns, PlayerActionObserver actions, CollectionAnalyticsHelper analytics,
    MissedPrizes missed) : IFeature, ITellsMoments, IDisposable
{
    public const string COLLECTION_CARD_POPUP = "collectingCard", SET_COMPLETE_POPUP = "setComplete";

    /// <summary>What flies to the album's tab. Neither is a currency.</summary>
    public const string CARDS = "Card", CHASE_CARDS = "MidChaseCard";

    private const string ALBUM_COMPLETE_POPUP = "albumComplete";

    private readonly Dictionary<string, SemaphoreSlim> stages = [];
    private readonly AlbumBar bar = new(frame, cards, albums, tab, analytics);
    private Dictionary<string, long>? bankBefore;

    /// <summary>For the whole album, until the player gets it. What the prizes of its sets lead to may still raise it.</summary>
    private CatalogItem? albumPrize;
    private int flows;
    private bool isUncertain, isGone, hasCompletedSet, albumRewardClaimed;

    /// <summary>Sets of popups may follow a full set.</summary>
    public event Action<Moment>? OnMoment;

    /// <summary>The first flow begins, the last one has ended.</summary>
    public event Action? OnCollectionPackStart, OnCollectionPackEnd;

    /// <summary>So many cards have come, and have brought that much.</summary>
    public event Action<IReadOnlyDictionary<string, long>>? OnCardsGrantedWithVc;

    /// <summary>The player has a set's prize.</summary>
    public event Action<Set>? OnSetGranted;

    public bool IsBusy => flows > 0;

    public void OnSceneLoaded(Router router) =>
        missed.TellAtStart(router, WaitingSources.ALBUM, AlbumPrizeLeftLayout.ID, RewardGainSource.Album, WaitingSources.ALBUM);

    private Player Player => frame.Player;
    private Popups Popups => frame.Router.popUps;

    /// <summary>The album runs, and all of its cards are known.</summary>
    public void BeginAlbum()
    {
        albumRewardClaimed = cards.IsAllSetsCompleted();
        bar.Begin();
    }

    public void EndAlbum() => bar.End();

    public void Dispose() => EndAlbum();

    /// <summary>Cards that have just come are given in the steps. No other may be waited for there but one that they lead to.</summary>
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
            // The board has gone, and the next one begins with what the server has.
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
    /// Fills a popup and opens it, once its like has closed: a second pack that is drawn into the first one's popup would be used up unseen.
    /// </summary>
    public async Task Show<T>(string popup, Func<T, Task> render) where T : PopUp
    {
        if (!stages.TryGetValue(popup, out SemaphoreSlim? stage))
            stages[popup] = stage = new SemaphoreSlim(1, 1);
        await stage.WaitAsync(Popups.UntilDestroyed);
        try
        {
            await Popups.Show(popup, render);
        }
        finally
        {
            stage.Release();
        }
    }

    /// <summary>What a card brings that has come alone. To be called before anything else changes.</summary>
    public Arrival Count(Card card) => Count([card], collected => collected is [var gain]
        ? CardRewards.OfOne(gain, treasures.OfCard(card.ItemId)?.GetVcs(Player.GetLevelForMultiplier()) ?? CardRewards.OfPack(collected)) : []);

    /// <summary>The same for cards that have come in a pack.</summary>
    public Arrival Count(IReadOnlyCollection<Card> together) => Count(together, CardRewards.OfPack);

    private Arrival Count(IReadOnlyCollection<Card> together, Func<IReadOnlyList<CardGain>, Dictionary<string, long>> count)
    {
        Card[] collected = [.. together.Where(card => !CardsCollection.SPECIAL_SET_IDS.Contains(card.SetId))];
        Card[] found = [.. collected.Distinct().Where(card => card.Count == collected.Count(other => other == card))];
        Dictionary<string, long> won = count([.. collected.Select(card => new CardGain(card.ItemId, card.Rarirty, card.Count))]);
        multiplier.OnCardsReceived();
        return new Arrival(together, won,
        [
            .. cards.Sets.Values.Where(set => set.IsCompleted && set.Cards.Any(found.Contains)).OrderBy(set => set.SetType == Set.TYPE_MID_CHASE),
        ], found.Length > 0 ? ClaimAlbumPrize() : null);
    }

    /// <summary>Takes over the server's cards, all but the one still to be given. What they have led to was paid there.</summary>
    public async Task CountAnew(Card? toGive = null)
    {
        await cards.CountAnew();
        toGive?.Count -= 1;
        if (albums.Event != null)
            BeginAlbum();
    }

    /// <summary>Shows a card that has come, and pays whatever it leads to.</summary>
    /// <param name="arrival">Counted before, if anything has changed since.</param>
    public async Task ShowCard(
        Card card, Arrival? arrival = null, string cardPopup = COLLECTION_CARD_POPUP, string setPopup = SET_COMPLETE_POPUP)
    {
        arrival ??= Count(card);
        await Show<CollectionCardPopup>(
            cardPopup, view => view.Render(card.ToDictionary(), albums.Event?.DynamicImages, frame.Player.GetBlueStars()));
        await Pay(arrival, setPopup);
    }

    /// <summary>Ends when the player has everything that they lead to.</summary>
    /// <param name="setPopup">For a full set.</param>
    public async Task Pay(Arrival arrival, string setPopup = SET_COMPLETE_POPUP)
    {
        var flown = arrival.Cards.CountBy(card => card.Id == Card.MID_CHASE ? CHASE_CARDS : CARDS).ToDictionary(kind => kind.Key, kind => (long)kind.Value);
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
            await GrantAlbumPrize(album, prize, "Chase complete!");
    }

    /// <summary>The player has put the full album away, and begins anew.</summary>
    public void BeginAnew()
    {
        cards.ResetAlbumSets();
        albums.AlbumReCompletion();
        albumRewardClaimed = false;
        bar.Begin();
        tab.ReCompleteAlbum();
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
            "set_reward_collected", chases.IsMidChaseSet(set.Id), ("reward", PrizeManager.CreatePrizeAnalyticsDict(set.Prizes ?? [], includeGiftPrizes: false)));
        if (chases.IsMidChaseSet(set.Id))
            await chases.HandleSetCompleted(set.Id);
        else
            await albums.GrandSetCompletedPrizes(set.Id);
        OnSetGranted.Raise(set);
    }

    /// <summary>The prize for the whole album, or what a chase adds to it that is complete later.</summary>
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
            shown, sprite: null, activeExtraImage: false, album.DynamicImages, chases.IsMidChaseComplete() ? chases.Event!.DynamicImages : null, header, null));
        missed.Strike(WaitingSources.WHOLE_ALBUM, WaitingSources.CHASE);
        await frame.Prizes.GrantPrizes(prize, album.VcMultipliersId, RewardGainSource.Album, source: "albumComplete", sourceId: album.Id);
        analytics.SendEvent("grand_reward_collected", ("reward", PrizeManager.CreatePrizeAnalyticsDict(shown, includeGiftPrizes: false)));
    }

    /// <summary>Nobody waits any more, and the board takes presses.</summary>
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
            frame.Host.Report("Asking for what the cards have brought", failure);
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

    /// <param name="Won">By currency.</param>
    /// <param name="Completed">Sets that they have made full, those of the album first.</param>
    /// <param name="AlbumPrize">Missing unless they have made the whole album full, or a chase beside it.</param>
    public sealed record Arrival(
        IReadOnlyCollection<Card> Cards, IReadOnlyDictionary<string, long> Won, IReadOnlyList<Set> Completed, CatalogItem? AlbumPrize);
}
