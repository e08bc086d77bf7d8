/*
 * Runs the timed event in which tokens buy steps towards an animal. Bind fetches the tab, sign and
 * purse and subscribes to the player's changes, so it has to come before the methods that use
 * them. Open then marks the animal and stores its id, which from there on means that a challenge
 * is active, and End undoes both. The selection page buys through PurchaseStep while it keeps a
 * HoldOpen result, and IsBusy reads that count. Token changes, bank reads and tab selection lead
 * to UpdateChallengeBadgeActions, which keeps the tab's number current.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Character = Kestrane.Tolvik.Character;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// The event in which the player can win an animal. It has no badge on the board; the characters' tab announces it and shows the steps.
/// </summary>
public sealed class AnimalChallengeManager(EventFrame frame, Characters characters, CharactersAnalyticsManager analytics)
    : TimedEvent<AnimalChallenge>(frame, ANIMAL_CHALLENGE), IFeature, IVirtualCurrencyHandler, ICharactersAnalyticsDataHandler
{
    public const string CURRENCY = Currencies.ANIMAL_TOKENS;
    private const string ANIMAL_CHALLENGE = "AnimalChallenge", TUTORIAL_ANIMAL_CHALLENGE = "TutorialAnimalChallenge";
    private const string ENTRY_POPUP_ID = "animal_challenge_entry_popup", REMINDER_POPUP_ID = "animal_challenge_reminder_popup";
    private const string INFO_POPUP_ID = "animal_challenge_info_popup";
    /// <summary>
    /// NEW_LIVEOP is appended to LiveopsID to form the preference key for events already seen.
    /// IsNew reads that key and OnTabSelected writes it, so both must build it in the same way.
    /// </summary>
    private const string NEW_LIVEOP = "+_new_liveop", FLIGHT = "animalTokens";

    /// <summary>
    /// The tab and the sign are null until Bind has run.
    /// </summary>
    private MenuTab tab = null!;
    private ChallengeSign sign = null!;
    /// <summary>
    /// Set by Open and cleared by End. Null means that no challenge is active, and
    /// IsChallengeActive rests on this alone.
    /// </summary>
    private string? activeAnimalId;
    /// <summary>
    /// Once true, it stays true for the life of this object, so ShouldShowReminderPopup declines
    /// from then on.
    /// </summary>
    private bool didSeeReminderPopupInCurrentSession;
    /// <summary>
    /// The number of holds that are open. It is a count and not a flag, so that with two
    /// overlapping holds the event stays busy until the second is disposed, too.
    /// </summary>
    private int purchases;

    /// <summary>Raised with the animal's id.</summary>
    public event Action<string>? OnAnimalLiveopStarted;
    public event Action? OnAnimalLiveopEnded, OnInfoPopupDeactivated;

    /// <summary>The event is over, but the player is on its page and can go on until they leave it.</summary>
    public event Action? OnEnteredLiveopGracePeriod;

    public override string CurrencyItemId => CURRENCY;

    public bool IsChallengeActive => activeAnimalId != null;

    /// <summary>The animal that can be won; null without an event.</summary>
    public string? GetLiveopAnimalId() => activeAnimalId;
    /// <summary>
    /// Needs a loaded event, like the other members that use Event with an exclamation mark.
    /// GetLiveopUniqueId can be asked at any time and answers null without one.
    /// </summary>
    public ChallengeEventData GetEventData() => Event!.ChallengeEventData;
    public string SourceOfTokens => Event!.SourceOfTools;
    public ChallengeUserData GetUserData() => Event!.ChallengeUserData;
    public string? GetLiveopUniqueId() => Event?.UninqueId;
    public bool DidFinishChallenge() => Event!.DidFinishChallenge();
    public bool IsScriptedChallenge() => IsChallengeActive && LiveopsID == TUTORIAL_ANIMAL_CHALLENGE;
    public string GetClaimedRewardsPopupHeader() => GetEventData().PrizePopupHeader;

    /// <summary>False once the animal is won, so that no more tokens are granted.</summary>
    bool IVirtualCurrencyHandler.IsAvailable() => IsAvailable() && !DidFinishChallenge();

    /// <summary>Runs until the event's last hours begin.</summary>
    public Timer GetTimer() => Timer;

    /// <summary>The counter to which tokens fly while another page is open.</summary>
    public Counter Purse { get; private set; } = null!;

    /// <summary>The event goes on in its last hours while the player is on its page, so that they can finish.</summary>
    protected override bool IsBusy =>
        purchases > 0
        || (IsOnCharactersTab && Event is { } run && Player.ServerTime < run.LastMoment && !(IsScriptedChallenge() && run.DidFinishChallenge()));

    private bool IsOnCharactersTab => tab.IsSelected();

    void IFeature.Init() => ToggleTutorialAnimalChallenge(Player.UseTutorialAnimalChallenge);

    /// <summary>Chooses the event that the server is asked for: a player's first challenge may be scripted.</summary>
    public void ToggleTutorialAnimalChallenge(bool isTutorial) => LiveopsID = isTutorial ? TUTORIAL_ANIMAL_CHALLENGE : ANIMAL_CHALLENGE;

    /// <summary>Pays for the next part. Without enough tokens, or when the server refuses, nothing changes.</summary>
    public async Task<PurchaseStepResult> PurchaseStep()
    {
        // Read before the purchase, because both failure results report this price. A success
        // reports the price that came with its own result.
        int price = Event!.GetCurrentSubstepPrice();
        if (Player.GetCurrency(CURRENCY) < price)
            return new PurchaseStepResult(false, null, price);

        try
        {
            PurchaseStepResult result = await Event.PurchaseLiveopStep();
            // Charged after the purchase has succeeded, so a refusal leaves the balance alone. The
            // amount is the result's price, not the one computed above.
            Player.ReduceVirtualCurrency(new Dictionary<string, long> { [CURRENCY] = result.PurchasePrice });
            // From this moment the currency handler's IsAvailable is false, so the end of the
            // tokens is announced right after the last step is paid.
            if (DidFinishChallenge())
                TellCurrencyHasLapsed();
            return result;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // Cancellation isn't a refusal and goes on to the caller. Other failures are reported
            // and become an unsuccessful result, so that the page can simply return to its former
            // state.
            Frame.Host.Report("Buying a step of the challenge", failure);
            return new PurchaseStepResult(false, null, price);
        }
    }

    /// <summary>The event doesn't end until the result is disposed.</summary>
    public IDisposable HoldOpen() => new Hold(this);

    public override bool ShowEntryPopup() => !Player.IsInTutorial && IsChallengeActive && !HasSeenLiveopsPopup();

    public bool ShouldShowReminderPopup()
    {
        // The entry popup goes first: while it is still due, the reminder waits, so that the
        // player isn't reminded of an event that was never introduced.
        if (!IsChallengeActive || DidFinishChallenge() || didSeeReminderPopupInCurrentSession || ShowEntryPopup())
            return false;

        // The division drops the remainder and so counts how often the current price could be
        // paid. With 250 tokens and a price of 100 it gives 2, which meets a threshold of 2 but
        // not one of 3. A price of 0 counts as 0 instead of dividing by zero.
        int price = Event!.GetCurrentSubstepPrice();
        return GetEventData().ReminderPopupThreshold <= (price == 0 ? 0 : Player.GetCurrency(CURRENCY) / price);
    }

    public async Task<PopUp?> RenderReminderToTakeActionPopup()
    {
        PopUp? popup = await RenderInvitation(REMINDER_POPUP_ID);
        // The reminder counts as seen only if a popup was rendered. When none was found, a later
        // moment may try again.
        didSeeReminderPopupInCurrentSession |= popup != null;
        return popup;
    }

    /// <summary>Completes when the player has closed the popup.</summary>
    public Task ShowPrizes(IReadOnlyDictionary<string, object?> prizes) => Frame.Bars.Show(prizes, Images, GetClaimedRewardsPopupHeader());

    public void ShowChallengeInfoPopup() => OpenInfoPopup().Forget("Explaining how animals are won");

    /// <summary>
    /// Describes the player at this moment, and adds the event's part only while a challenge is
    /// active. A purchase moves the progress on, so code that needs the state before it has to take
    /// its snapshot first.
    /// </summary>
    public CharactersAnalyticsData GetCurrentAnalyticsDataSnapshot()
    {
        var player = new CharactersAnalyticsData
        {
            IsInTutorial = Player.IsInTutorial,
            PlayerLevel = Player.GetLevel(),
            TotalCharactersUnlocked = characters.AvailableCharacter(),
            CurrentCharacterId = Player.character,
            CurrentAnimalTokens = Player.GetCurrency(CURRENCY),
            OwnedCharacters = [.. characters.OwnedCharacters.Select(character => character.id)]
        };
        return IsChallengeActive ? Describe(player, Event!) : player;
    }

    protected override void Bind(Router router)
    {
        analytics.Init(this);
        tab = router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!;
        sign = tab.Add(new ChallengeSignLayout()).At(Spot.Top, -56f, 4f);
        Purse = tab.With<Counter>();
        router.prizeGranter.Add(CURRENCY, FLIGHT, CURRENCY, Purse);
        router.menuTabs.OnTabSelected.Add(OnTabSelected);
        Timer.OnTimerFinish.Add(EnterGracePeriod);
        // Dispose removes these three subscriptions again. A new one on Player or characters needs
        // its counterpart there, or the handler goes on being called after the event object is
        // disposed.
        Player.OnAnimalTokensChanged += OnAnimalTokensChanged;
        Player.OnBankRead += UpdateChallengeBadgeActions;
        characters.OnCharacterGranted += TakeNextAnimal;
    }

    protected override void Open(bool isFirstTime)
    {
        AnimalChallenge run = Event!;
        run.InitCustomImages(characters.CharactersData);
        // An unknown animal stops the opening here, before activeAnimalId is set and the badges
        // are drawn, so the challenge doesn't count as active.
        Character animal = characters.ById(run.LiveopAnimalId)
            ?? throw new InvalidOperationException($"The challenge's animal {run.LiveopAnimalId} is unknown");
        animal.hasRunningLiveop = true;
        // Must be set before RenderBadges, because the number on the tab is 0 while no challenge
        // is active. Listeners hear of the start last, when the id and the badges are in place.
        activeAnimalId = animal.id;

        RenderBadges(run);
        if (isFirstTime)
            SendJoined();
        OnAnimalLiveopStarted.Raise(animal.id);
    }

    protected override void End()
    {
        // Without an active animal there is nothing to undo, and listeners aren't told of an end
        // that had no start.
        if (activeAnimalId == null)
            return;

        characters.ById(activeAnimalId)!.hasRunningLiveop = false;
        activeAnimalId = null;
        sign.Hide();
        tab.StopTimerOnTabButton(MenuTabConstants.ANIMAL_TIMER);
        tab.HideBadge();
        tab.HideNewBadge();
        // A scripted challenge is followed by the ordinary event, so that is the one asked for
        // from now on.
        ToggleTutorialAnimalChallenge(isTutorial: false);
        OnAnimalLiveopEnded.Raise();
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        PopUp? popup = await RenderInvitation(ENTRY_POPUP_ID);
        analytics.SendNewChallengePopupOpenedEvent();
        return popup;
    }

    public override void Dispose()
    {
        base.Dispose();
        Player.OnAnimalTokensChanged -= OnAnimalTokensChanged;
        Player.OnBankRead -= UpdateChallengeBadgeActions;
        characters.OnCharacterGranted -= TakeNextAnimal;
    }

    /// <summary>
    /// Progress is stored from 0 but reported from 1: CurrentStep 2 and CurrentSubstep 0 become
    /// level 3 and item 1. A finished challenge has no next part, so the current values stop at the
    /// totals: with 5 steps, the level stays 5 and doesn't become 6. Its prices are reported as 0
    /// without asking the event for a current step. The last step is read by index, so the list of
    /// steps mustn't be empty then.
    /// </summary>
    private CharactersAnalyticsData Describe(CharactersAnalyticsData player, AnimalChallenge run)
    {
        (ChallengeEventData rules, ChallengeUserData user) = (run.ChallengeEventData, run.ChallengeUserData);
        bool isFinished = run.DidFinishChallenge();
        int milestones = run.GetTotalMilestonesCompleted(), steps = run.GetTotalChallengeSteps();
        return player with
        {
            IsEventActive = true,
            StartDate = run.StartDate,
            EndDate = run.LastMoment,
            IsScripted = IsScriptedChallenge(),
            VCMultiplierId = rules.VcMultiplierId,
            EventConfigId = rules.ConfigId,
            TotalItemsCompleted = run.GetTotalItemsCompleted(),
            TotalLevelsCompleted = user.CurrentStep,
            TotalMilestonesCompleted = milestones,
            TotalMilestoneBarPoints = run.GetMaxScore(),
            CurrentScore = user.Score,
            GrandPrizeItem = Frame.Catalog.Find(run.GetGrandPrizeBundle().bundle_id),
            CurrentMilestone = isFinished ? milestones : milestones + 1,
            CurrentLevel = isFinished ? steps : user.CurrentStep + 1,
            CurrentItem = isFinished ? rules.ChallengeSteps[^1].SubstepCount : user.CurrentSubstep + 1,
            ItemCost = isFinished ? 0 : run.GetCurrentSubstepPrice(),
            LevelTotalCost = isFinished ? 0 : run.GetCurrentStepSumOfSubstepsPrice(),
            ItemsInLevel = isFinished ? 0 : run.GetCurrentStep().SubstepCount,
            TotalLevelsInEvent = steps
        };
    }

    /// <summary>
    /// Joining also starts the first level and the first milestone. Later starts are sent by the
    /// selection page as steps are bought.
    /// </summary>
    private void SendJoined()
    {
        analytics.SendEventJoinedEvent();
        analytics.SendChallengeProgressionEvents("level_started");
        analytics.SendChallengeProgressionEvents("milestone_started");
    }

    private void RenderBadges(AnimalChallenge run)
    {
        sign.Render(run.DynamicImages).Forget("Showing that an animal can be won");
        // A scripted challenge shows no countdown on the tab, just as its invitations get no
        // timer.
        if (!IsScriptedChallenge())
            tab.StartTimerOnTabButton(MenuTabConstants.ANIMAL_TIMER, LocalEnd, onTimeEndedCallback: null);
        if (IsNew(run))
            tab.ShowNewBadge();
        UpdateChallengeBadgeActions();
    }

    private bool IsNew(AnimalChallenge run) => !Frame.Preferences.HasSeenFeature(LiveopsID + NEW_LIVEOP, run.UninqueId);

    /// <summary>Shows how many steps the player can pay for. A new event takes precedence, because there is room for one badge only.</summary>
    private void UpdateChallengeBadgeActions()
    {
        // The count is 0 without a challenge, for an event not yet seen, and when the tokens don't
        // suffice. Zero hides the badge instead of showing a number.
        int count = IsChallengeActive && !IsNew(Event!) ? Event!.CalculateAvailableActions(Player.GetCurrency(CURRENCY)) : 0;
        if (count > 0)
            tab.ShowBadge(count);
        else
            tab.HideBadge();
    }

    private void OnAnimalTokensChanged(bool didAdd, long amount) => UpdateChallengeBadgeActions();

    /// <summary>
    /// Loads the next animal's challenge if the player has got the current animal in another way. A player's first challenge keeps its animal.
    /// </summary>
    private void TakeNextAnimal(Character granted, FeatureSource source)
    {
        // The id is compared first, so without an active animal the event isn't touched. Winning
        // the animal through the challenge also grants it, but DidFinishChallenge is true by then,
        // so the challenge isn't replaced while its prizes are still being shown.
        if (granted.id == activeAnimalId && !DidFinishChallenge() && !IsScriptedChallenge())
            Renew().Forget("Fetching the next animal's challenge");
    }

    private void OnTabSelected(MenuTab selected)
    {
        if (Event is not { } run)
            return;

        if (selected != tab)
        {
            // A player's first challenge ends when its animal is won, because the next one may be running already.
            if (IsScriptedChallenge() && run.DidFinishChallenge())
                Renew().Forget("Ending the first challenge");
            return;
        }

        tab.HideNewBadge();
        // Saved before the badge is updated, because IsNew would otherwise still suppress the
        // number of steps that the player can pay for.
        Frame.Preferences.SetFeatureAsSeen(LiveopsID + NEW_LIVEOP, run.UninqueId);
        UpdateChallengeBadgeActions();
    }

    /// <summary>
    /// On another page the event may simply end. On the characters' tab IsBusy still holds it until
    /// LastMoment, and the page learns here that the last hours have begun.
    /// </summary>
    private void EnterGracePeriod()
    {
        if (IsChallengeActive && IsOnCharactersTab)
            OnEnteredLiveopGracePeriod.Raise();
    }

    /// <summary>
    /// Shared by the entry and the reminder popup. It returns null when the router finds no popup
    /// with this id, and callers must expect that.
    /// </summary>
    private async Task<PopUp?> RenderInvitation(string id)
    {
        if (await Frame.Router.popUps.FindAsync(id) is not { } popup)
            return null;

        await popup.Render(Images, null, null, IsScriptedChallenge() ? null : Timer);
        return LeadToPage(
            popup, popup.OnActionButtonClicked, tab, () => analytics.SendWorldOpenEvent(OpenCharacterSelectionSource.Popup));
    }

    private async Task OpenInfoPopup()
    {
        if (await Frame.Router.popUps.FindAsync(INFO_POPUP_ID) is not { } popup)
            return;

        // The explanation can be opened without an event, too; the source of tokens is then null.
        await popup.Render(Images, Event?.SourceOfTools, buttonText: null, timer: null);
        // Registered before the popup opens, so that closing it can't be missed.
        popup.OnceClosed(OnInfoPopupDeactivated.Raise);
        await Frame.Router.popUps.Open(popup);
    }

    /// <summary>
    /// Raises the count when it is created and lowers it when disposed. Dispose must be called once
    /// per hold, because each call lowers the count.
    /// </summary>
    private sealed class Hold : IDisposable
    {
        private readonly AnimalChallengeManager challenge;

        public Hold(AnimalChallengeManager challenge)
        {
            this.challenge = challenge;
            challenge.purchases++;
        }

        public void Dispose() => challenge.purchases--;
    }
}
