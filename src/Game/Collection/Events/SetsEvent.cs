using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>An event that brings sets of cards to the album, each with a prize.</summary>
/// <param name="treasures">The event's cards on pillars, those of earlier runs among them.</param>
public abstract class SetsEvent<T>(EventFrame frame, string liveopsId, CollectableType treasures, CardsCollection cards)
    : TimedEvent<T>(frame, liveopsId), IBucketItemHandler
    where T : LiveopsEvent<T>, IHoldsSets, new()
{
    private string[]? pillars;

    public override string[] BucketItemIds => pillars ??=
        [.. Frame.Catalog.Items.Where(item => item.ItemClass == treasures.ToString()).Select(item => item.ItemId!)];

    /// <summary>Null when the set has no prize.</summary>
    public CatalogItem? GetSetsCompletionPrizesAsCatalogItem(string currentSetId) =>
        Event?.SetPrizes.GetValueOrDefault(currentSetId) is { } prize ? Frame.Catalog.GetValidPrize(prize) : null;

    /// <summary>The prize as the album shows it; null when the set has none.</summary>
    public Dictionary<string, object?>? GetSetsCompletionPrizes(string currentSetId) =>
        GetSetsCompletionPrizesAsCatalogItem(currentSetId)?.ResolvePrizes(Event!.VcMultipliersId, Player.GetLevel(), 1) is { } prizes
            ? PrizeManager.CreatePrizeDictionary(prizes, setValue: true, includeGiftPrizes: true) : null;

    public Dictionary<string, List<Dictionary<string, object?>>> GetSetsAssetsData() =>
        Event?.SetData.ToDictionary(set => set.Key, set => set.Value.images) ?? [];

    /// <summary>The sets of the current run; null for those that the game hasn't loaded yet.</summary>
    protected List<Set?> FindSets() => [.. (Event?.SetData ?? []).Select(set => cards.Sets.GetValueOrDefault(set.Key))];

    /// <summary>Shows the run's rarest cards in the popup that announces it.</summary>
    protected Task ShowCards(PopUp popup) => popup.SceneObject.GetAllBelow<CardFan>().First()
        .Show(FindSets().OfType<Set>().SelectMany(set => set.Cards).Select(card => card.ToDictionary()));

    /// <summary>Completes when the player has got the set's prize, if there is one.</summary>
    /// <param name="source">What reports name as the prize's origin.</param>
    protected async Task GrantSetPrize(string setId, string source)
    {
        if (GetSetsCompletionPrizesAsCatalogItem(setId) is { } prize)
            await Frame.Prizes.GrantPrizes(prize, Event!.VcMultipliersId, RewardGainSource.Album, source: source, sourceId: Event.Id);
    }
}
