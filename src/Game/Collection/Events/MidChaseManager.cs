using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Runs the chase: additional sets for a limited time, and a larger prize for the whole album.</summary>
public sealed class MidChaseManager(EventFrame frame, SeasonalAlbumsManager albums, CardsCollection cards, TitleData titleData)
    : SetsEvent<MidChaseEvent>(frame, "MidChase", CollectableType.CardBundle_midchase, cards)
{
    public const string ENTRY_POPUP_ID = "midchase_entry_popup";

    private const string FLAG = "album_mid_chase_configuration";

    private bool allSetsCompletedNotified;

    public event Action? OnMidChaseActivate, OnAllSetsCompleted;
    public event Action<MidChasePhase>? OnPhaseChanged;

    public MidChasePhase CurrentPhase => Event is not { IsActive: true } chase || !albums.IsEventActive || Player.GetLevel() < chase.LockStartingLevel
        || Player.ServerTime < chase.StartDate || Player.ServerTime >= chase.EndDate ? MidChasePhase.Ended
        : Player.ServerTime < chase.ActiveEndDate ? MidChasePhase.Active
        : HasPlayerJoined() ? MidChasePhase.Passive : MidChasePhase.Ended;

    public bool IsEventVisible => CurrentPhase != MidChasePhase.Ended;
    public bool IsProgressAllowed => CurrentPhase == MidChasePhase.Active;
    public bool IsLocked => Event?.IsLocked == true;

    /// <summary>The chase was unlocked, and the player hasn't seen that in the album yet.</summary>
    public bool IsEventJustUnlocked { get; private set; }

    /// <summary>The player has closed the popup that announces the chase, but hasn't opened the album since.</summary>
    public bool IsTutorialQueued =>
        Event is { } chase && Frame.Preferences.HasSeenFeature(ENTRY_POPUP_ID, chase.UninqueId) && !HasSeenLiveopsPopup();

    public override bool IsAvailable() => base.IsAvailable() && IsProgressAllowed && albums.IsAvailable();

    /// <summary>Reels use one name for all cards, and <see cref="SeasonalAlbumsManager"/> decides about it.</summary>
    public override List<string>? GetInactiveCollectables() => null;

    public MidChaseTutorialType GetTutorialType() =>
        Event is not { IsLocked: false } chase || !IsProgressAllowed || IsMidChaseComplete() || HasSeenLiveopsPopup() ? MidChaseTutorialType.None
        : chase.TutorialCompleted ? MidChaseTutorialType.Intro : MidChaseTutorialType.Tutorial;

    public bool IsMidChaseSet(string setId) => Event?.SetData.ContainsKey(setId) == true;

    public bool IsMidChaseComplete() => FindSets() is { Count: > 0 } sets && sets.TrueForAll(set => set?.IsCompleted == true);

    /// <summary>Raises <see cref="OnAllSetsCompleted"/> once for each chase.</summary>
    public void NotifyAllSetsCompletedIfNeeded()
    {
        if (allSetsCompletedNotified || !IsMidChaseComplete())
            return;

        allSetsCompletedNotified = true;
        OnAllSetsCompleted.Raise();
    }

    /// <summary>The prize for the whole album, including what a completed chase adds.</summary>
    public CatalogItem ApplyMultiplierIfEarned(CatalogItem prize)
    {
        CatalogItem grown = prize.Clone();
        grown.AdditionalRewards = FindBonus(prize);
        return grown;
    }

    /// <summary>Returns the prize that completed chases add to the one for the whole album; null without a completed chase.</summary>
    public CatalogItem? FindBonus(CatalogItem prize)
    {
        if ((albums.WonChase ?? FindRaise()) is not { } raise)
            return null;

        Dictionary<string, uint> added = AlbumPrizes.Bonus(prize.GetVirtualCurrencies(), raise.Multiplier, raise.Currencies);
        CatalogItem bonus = Frame.Catalog.NewCatalogItemFromBundle(new PrizeBundle { virtual_currencies = added });
        bonus.AdditionalRewardVcMultiplier = albums.Event?.VcMultipliersId;
        return bonus;
    }

    /// <summary>Null until the player has all cards of the present chase.</summary>
    public ChaseRaise? FindRaise() =>
        Event is { } chase && IsMidChaseComplete() ? new(chase.MultiplierValue, chase.MultiplierCurrencies) : null;

    public Dictionary<string, object?>? GetSetCompletionPrizes(string setId) => GetSetsCompletionPrizes(setId);

    /// <summary>Completes when the player has got the set's prize.</summary>
    public async Task HandleSetCompleted(string setId)
    {
        await GrantSetPrize(setId, "midChaseSetCompleted");
        NotifyAllSetsCompletedIfNeeded();
    }

    /// <summary>Has the chase explained when the player next opens the album.</summary>
    public void QueueTutorial()
    {
        if (Event is { } chase)
            Frame.Preferences.SetFeatureAsSeen(ENTRY_POPUP_ID, chase.UninqueId);
    }

    /// <summary>Remembers that the player has seen the explanation in the album.</summary>
    public void EndTutorial()
    {
        IsEventJustUnlocked = false;
        if (Event is not { } chase)
            return;

        chase.CompleteTutorial();
        Frame.Preferences.SetFeatureAsSeen(LiveopsID, chase.UninqueId);
    }

    /// <summary>Has views update what they show of the chase.</summary>
    public void TellPhase() => OnPhaseChanged.Raise(CurrentPhase);

    /// <summary>Shown once for each chase. After closing the popup, the player finds the chase in the album.</summary>
    public override bool ShowEntryPopup() =>
        albums.IsAvailable() && IsEventActive && !IsTutorialQueued && GetTutorialType() != MidChaseTutorialType.None;

    /// <summary>Doesn't mark the event as seen: that happens in the album.</summary>
    public override Task<PopUp?> RenderEntryPopup() => RenderPopup();

    public override void LevelChanged(bool unlockManagerIsActive)
    {
        bool wasLocked = IsLocked;
        base.LevelChanged(unlockManagerIsActive);
        IsEventJustUnlocked = wasLocked && !IsLocked;
        TellPhase();
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popups = Frame.Router.popUps;
        if (await popups.FindAsync(ENTRY_POPUP_ID) is not MidChaseEntryPopup popup || Event == null)
            return null;

        await popups.TryWithLoader(() => Task.WhenAll(ShowCards(popup), popup.Render(EntryPopupClosed, Event!.DynamicImages)));
        return popup;
    }

    protected override bool IsWanted(MidChaseEvent found)
    {
        if (Json.Read<MidChaseFeatureFlagConfig>(titleData.GetValues([FLAG]).GetValueOrDefault(FLAG)) is not { enabled: false })
            return true;

        Frame.Host.Note("MidChase event will not be started because feature is disabled.");
        return false;
    }

    /// <summary>The chase has no badge on the board; the album shows it.</summary>
    protected override void Bind(Router router)
    {
    }

    /// <summary>Shows the chase in the album, at first with a padlock.</summary>
    protected override void Show()
    {
        allSetsCompletedNotified = false;
        OnMidChaseActivate.Raise();
    }

    protected override void End() => OnPhaseChanged.Raise(MidChasePhase.Ended);

    protected override void DressFlights() => Frame.Router.prizeGranter.Dress(CardArrivals.CHASE_CARDS, Event!.DynamicImages);

    private bool HasPlayerJoined() => HasSeenLiveopsPopup() || albums.IsMidChaseApplied || FindSets().Exists(set => set is { CardsCount: > 0 });

    private void EntryPopupClosed(bool isPlayButtonClicked)
    {
        QueueTutorial();
        TellPhase();
        if (isPlayButtonClicked)
            OpenAlbum().Forget("Opening the album for the chase");
    }

    /// <summary>Waits until all other popups are closed.</summary>
    private async Task OpenAlbum()
    {
        Router router = Frame.Router;
        await Frame.Clock.WaitWhile(() => router.popUps.HasEventsInStack(), router.UntilDestroyed);

        router.menuTabs.GetTab(MenuTabConstants.COLLECTION_TAB_NAME)?.Select(dummyClick: true);
    }

    internal sealed class MidChaseFeatureFlagConfig
    {
        public bool enabled = true;
    }

    [Follows(EventType.AppLoad)]
    [Follows(EventType.LevelAchieved)]
    public sealed class MidChaseEntryPopUpPredicate(MidChaseManager chase) : EntryPopupPredicate(chase);
}
