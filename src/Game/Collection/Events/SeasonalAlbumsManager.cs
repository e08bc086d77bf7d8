using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Runs the season's album: its times, and the prizes for its sets and for the whole album.</summary>
public sealed class SeasonalAlbumsManager(EventFrame frame, CardsCollection cards)
    : SetsEvent<SeasonalAlbums>(frame, "SeasonalAlbums", CollectableType.CardBundle_seasonal, cards), IVirtualCurrencyHandler
{
    private const string ENTRY_POPUP = "pass_entry";

    /// <summary>The name of cards on reels.</summary>
    private static readonly List<string> CollectableNames = ["Card"];

    /// <summary>The album has started, and its cards can be won.</summary>
    public event Action? OnAlbumActivate;
    public event Action? OnAlbumEnded;

    public override string CurrencyItemId => "PackTicket";

    /// <summary>True while the player still has to see new cards. The event waits for that.</summary>
    public Func<bool> HasWork { get; set; } = () => false;
    protected override bool IsBusy => HasWork();

    /// <summary>How many times the player has completed this album and begun it again.</summary>
    public int CompletionCount { get; private set; }

    /// <summary>A completed chase has raised the current prize for the whole album.</summary>
    public bool IsMidChaseApplied { get; private set; }

    /// <summary>What completed chases will add to the next prize that isn't raised yet, also after their end.</summary>
    public ChaseRaise? WonChase { get; set; }

    /// <summary>True shortly after the album's start, while players can look at the album but not win cards.</summary>
    public bool IsDuringPreRelease() => Event is { } album && Player.ServerTime < album.StartDate.AddSeconds(album.PreReleaseDuration);

    public override List<string>? GetInactiveCollectables() => IsAvailable() ? null : CollectableNames;

    public void AlbumReCompletion() => (CompletionCount, IsMidChaseApplied) = (CompletionCount + 1, false);

    public void ApplyMidChase() => (IsMidChaseApplied, WonChase) = (true, null);

    public bool AllowUserToReCompleteAlbum() => IsAvailable() && AlbumPrizes.MayBeginAnew(Event!.CompletionPrize, CompletionCount);

    /// <summary>The current prize for the whole album; it changes each time the player begins the album again.</summary>
    public CatalogItem GetAlbumCompleteRewards() => Frame.Catalog.GetValidPrize(AlbumPrizes.Current(Event!.CompletionPrize, CompletionCount));

    public Dictionary<string, object?> GetValidPrizes() =>
        GetAlbumCompleteRewards().ResolvePrizes(Event!.VcMultipliersId, Player.GetLevel(), 1);

    /// <summary>The next milestone in a mission of the album's bar; -1 when all are reached.</summary>
    public int GetNextMilestoneIndex(int gaeCurrentScore, int mission)
    {
        List<Mission> milestones = Event!.Gae.missions?.ElementAtOrDefault(mission)?.milestones ?? [];
        return milestones.FindIndex(milestone =>
            milestone.goal >= gaeCurrentScore && milestone.goal == milestones.Where(other => other.goal >= gaeCurrentScore).Min(other => other.goal));
    }

    /// <summary>Completes when the player has got the prizes.</summary>
    public Task GrandSetCompletedPrizes(string setId) => GrantSetPrize(setId, "setCompleted");

    /// <summary>Shown once for each album.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    protected override async Task<PopUp?> RenderPopup()
    {
        if (await Frame.Router.popUps.FindAsync(ENTRY_POPUP) is not { } popup || Event == null)
            return null;

        await Task.WhenAll(ShowCards(popup), popup.Render(Event.DynamicImages, null, null, timer: null));
        return popup.WhileOpen(popup.OnActionButtonClicked, GoToAlbum);
    }

    /// <summary>Opens the album from its popup. Tabs ignore presses while popups open by themselves, so this allows one first.</summary>
    private void GoToAlbum()
    {
        MenuTabs tabs = Frame.Router.menuTabs;
        tabs.SetInteractable(true);
        tabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)!.Select(dummyClick: true);
    }

    /// <summary>The album has no badge on the board, but a page of its own.</summary>
    protected override void Bind(Router router)
    {
    }

    protected override void Open(bool isFirstTime)
    {
        (CompletionCount, IsMidChaseApplied, WonChase) = (Event!.CompletionCount, Event.MidChaseApplied, Event.WonChase);
        OnAlbumActivate.Raise();
    }

    protected override void End() => OnAlbumEnded.Raise();

    [Follows(EventType.AppLoad)]
    [Follows(EventType.LevelAchieved)]
    public sealed class SeasonalAlbumPopupPredicate(SeasonalAlbumsManager albums) : EntryPopupPredicate(albums);
}
