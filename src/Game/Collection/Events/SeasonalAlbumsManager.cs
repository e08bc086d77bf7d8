using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The season's album as an event: when it runs, and what its sets and the whole of it bring.</summary>
public sealed class SeasonalAlbumsManager(EventFrame frame)
    : TimedEvent<SeasonalAlbums>(frame, "SeasonalAlbums"), IVirtualCurrencyHandler, IBucketItemHandler
{
    private const string ENTRY_POPUP = "pass_entry";

    /// <summary>What cards are called on reels.</summary>
    private static readonly List<string> CollectableNames = ["Card"];

    private string[]? pillars;

    /// <summary>Cards can be won from now on.</summary>
    public event Action? OnAlbumActivate;

    /// <summary>The album is over.</summary>
    public event Action? OnAlbumEnded;

    public override string CurrencyItemId => "PackTicket";

    /// <summary>All cards of albums, whatever season they belong to.</summary>
    public override string[] BucketItemIds => pillars ??=
        [.. Frame.Catalog.Items.Where(item => item.ItemClass == nameof(CollectableType.CardBundle_seasonal)).Select(item => item.ItemId!)];

    /// <summary>The cards that have been won are still to be looked at.</summary>
    public Func<bool> HasWork { get; set; } = () => false;
    protected override bool IsBusy => HasWork();

    /// <summary>How often the player has begun this album anew.</summary>
    public int CompletionCount { get; private set; }

    /// <summary>A completed chase has raised the prize for the whole album, since the player has begun it.</summary>
    public bool IsMidChaseApplied { get; private set; }

    /// <summary>The album can be looked at, and nothing more.</summary>
    public bool IsDuringPreRelease() => Event is { } album && Player.ServerTime < album.StartDate.AddSeconds(album.PreReleaseDuration);

    public override List<string>? GetInactiveCollectables() => IsAvailable() ? null : CollectableNames;

    public void AlbumReCompletion() => (CompletionCount, IsMidChaseApplied) = (CompletionCount + 1, false);

    public void ApplyMidChase() => IsMidChaseApplied = true;

    public bool AllowUserToReCompleteAlbum() => AlbumPrizes.MayBeginAnew(Event!.CompletionPrize, CompletionCount);

    /// <summary>For the whole album, this time.</summary>
    public CatalogItem GetAlbumCompleteRewards() => Frame.Catalog.GetValidPrize(AlbumPrizes.Current(Event!.CompletionPrize, CompletionCount));

    public Dictionary<string, object?> GetValidPrizes() =>
        GetAlbumCompleteRewards().ResolvePrizes(Event!.VcMultipliersId, Player.GetLevel(), 1);

    /// <summary>Nothing when the set has no prize.</summary>
    public CatalogItem? GetSetsCompletionPrizesAsCatalogItem(string currentSetId) =>
        Event?.SetPrizes.GetValueOrDefault(currentSetId) is { } prize ? Frame.Catalog.GetValidPrize(prize) : null;

    /// <summary>The same to look at.</summary>
    public Dictionary<string, object?>? GetSetsCompletionPrizes(string currentSetId) => GetSetsCompletionPrizesAsCatalogItem(currentSetId) is { } prize
        ? PrizeManager.CreatePrizeDictionary(prize.ResolvePrizes(Event!.VcMultipliersId, Player.GetLevel(), 1), setValue: true, includeGiftPrizes: true) : null;

    public Dictionary<string, List<Dictionary<string, object?>>> GetSetsAssetsData() =>
        Event?.SetData.ToDictionary(set => set.Key, set => set.Value.images) ?? [];

    /// <summary>Of the album's bar; -1 when none is ahead.</summary>
    public int GetNextMilestoneIndex(int gaeCurrentScore)
    {
        List<Mission> milestones = Event!.Gae.missions?.FirstOrDefault()?.milestones ?? [];
        return milestones.FindIndex(milestone =>
            milestone.goal >= gaeCurrentScore && milestone.goal == milestones.Where(other => other.goal >= gaeCurrentScore).Min(other => other.goal));
    }

    /// <summary>Ends when the player has it.</summary>
    public async Task GrandSetCompletedPrizes(string setId)
    {
        if (GetSetsCompletionPrizesAsCatalogItem(setId) is { } prize)
            await Frame.Prizes.GrantPrizes(prize, Event!.VcMultipliersId, RewardGainSource.Album, source: "setCompleted", sourceId: Event.Id);
    }

    /// <summary>Once for each album.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    protected override async Task<PopUp?> RenderPopup()
    {
        if (await Frame.Router.popUps.FindAsync(ENTRY_POPUP) is not { } popup)
            return null;

        await popup.Render(Event!.DynamicImages, null, null, timer: null);
        return popup.WhileOpen(popup.OnActionButtonClicked, GoToAlbum);
    }

    /// <summary>Tabs take no clicks as long as popups open by themselves, but this one was invited by such a popup.</summary>
    private void GoToAlbum()
    {
        MenuTabs tabs = Frame.Router.menuTabs;
        tabs.SetInteractable(true);
        tabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.Select(dummyClick: true);
    }

    /// <summary>Its place is a page of its own.</summary>
    protected override void Bind(Router router)
    {
    }

    protected override void Open(bool isFirstTime)
    {
        (CompletionCount, IsMidChaseApplied) = (Event!.CompletionCount, Event.MidChaseApplied);
        OnAlbumActivate.Raise();
    }

    protected override void End() => OnAlbumEnded.Raise();

    [Follows(EventType.AppLoad)]
    [Follows(EventType.LevelAchieved)]
    public sealed class SeasonalAlbumPopupPredicate(SeasonalAlbumsManager albums) : EntryPopupPredicate(albums);
}
