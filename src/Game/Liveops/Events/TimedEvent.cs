using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// The game's side of one timed event. The base class requests the event, shows its badge, opens it at its level and ends it when its time
/// is up. Derived classes add only what is special about their event.
/// </summary>
public abstract partial class TimedEvent<T> : IFeature, ILiveopsManager, ITellsMoments, IDisposable where T : LiveopsEvent<T>, new()
{
    private const float SECONDS_BETWEEN_LOOKS = 0.1f;
    private const string JOINED = "_EventJoined";

    private Timer? timer;
    private ConfigurationHolder? configHolder;
    private T? nextPhase;

    /// <summary>The player's balance of the event's currency when the next phase was fetched.</summary>
    private long balanceWhenFetched;
    private bool isShown, isOpen;

    /// <summary>The open popups that ask about the run, each with the time for which the server takes answers after the run's end.</summary>
    private readonly Dictionary<PopUp, TimeSpan> questions = [];

    /// <param name="liveopsId">The name by which the server knows the event.</param>
    protected TimedEvent(EventFrame frame, string liveopsId)
    {
        Frame = frame;
        LiveopsID = liveopsId;
        frame.Liveops.AddManager(this);
        frame.Prizes.OnVcPrizesClaimedAfterEffects += CountTokens;
        frame.Player.OnVcUpdated += CountSpentTokens;
        frame.UiEvents.OnSetInteractable += SetInteractable;
    }

    public event Action<Moment>? OnMoment;

    /// <summary>The server has announced a run.</summary>
    public event Action? OnInitComplete;

    /// <summary>Raised with the event's currency, when it can be won and when it no longer can.</summary>
    public event Action<string>? OnAvailable, OnUnavailable;

    public string LiveopsID { get; protected set; }
    public TaskCompletionSource<bool>? FetchTask { get; set; }

    /// <summary>The current run; null while there is none.</summary>
    public T? Event { get; private set; }

    /// <summary>A run that isn't shown has no countdown that removes it at its end.</summary>
    public bool IsConfigFetched => Event != null && (isShown || Player.ServerTime < Event.EndDate);
    public bool IsEventActive => Event is { IsActive: true };
    public bool IsConsecutive => Event is { IsConsecutive: true };
    public bool HasNextPhase => IsConsecutive && nextPhase != null;
    public int? StartingLevelAvailable => Event?.StartingLevelAvailable;

    /// <summary>The code of the event's currency. An event that has one implements <see cref="IVirtualCurrencyHandler"/> too.</summary>
    public virtual string CurrencyItemId => "";

    /// <summary>The event's treasures on pillars. An event that has some implements <see cref="IBucketItemHandler"/> too.</summary>
    public virtual string[] BucketItemIds => [];
    public string BucketItemId => "";
    public List<Dictionary<string, object?>>? Images => Event?.DynamicImages;

    protected EventFrame Frame { get; }
    protected Player Player => Frame.Player;

    /// <summary>The settings for showing treasures and raids that bring something for the event.</summary>
    protected Configuration Configuration =>
        (configHolder ??= new ConfigurationHolder($"ManagerConfigurations/{ConfigurationName}Config", Frame.Host)).Config;

    /// <summary>The picture of the event's treasures unless the content has one. Null for treasures that each reel knows.</summary>
    protected virtual string? TreasurePicture => null;

    /// <summary>Events of one kind may share a configuration.</summary>
    protected virtual string ConfigurationName => LiveopsID;

    /// <summary>Counts down to the end of the run, for all views that show it.</summary>
    protected Timer Timer => timer ?? throw new InvalidOperationException("The board isn't there yet.");

    /// <summary>The end of the run by the device's clock, as tabs count down to it.</summary>
    protected DateTime LocalEnd => Frame.Clock.Provider.GetLocalNow().DateTime.AddSeconds(Event!.GetSecondsRemaining(Player.ServerTime));

    /// <summary>The key under which the device keeps the run that the player has joined last.</summary>
    protected virtual string JoinedKey => LiveopsID + JOINED;

    /// <summary>While true, the run doesn't end: the player is in the event's scene, or has yet to collect a result.</summary>
    protected virtual bool IsBusy => visits > 0;

    /// <summary>The player takes part, and there is time left. Finds of the last turn are granted even after this turns false.</summary>
    public virtual bool IsAvailable() => IsAvailableAt(Player.GetLevel());

    /// <summary>Whether the player would take part now if they had reached that level.</summary>
    internal bool IsAvailableAt(int level) =>
        IsEventActive && !Player.IsInLiteMode && level >= Event!.StartingLevelAvailable && Player.ServerTime < Event.EndDate;

    public virtual List<string>? GetInactiveCollectables() => IsAvailable() ? null : [.. BucketItemIds];

    public bool TriggersArePropertiesMet(string eventType, Dictionary<string, object?> properties) =>
        Event?.Triggers.ArePropertiesMet(eventType, properties) == true;

    public async Task Init(LiveopsConfig config, UserLiveopEvent e)
    {
        try
        {
            if (await Read(config, e) is not { } found)
            {
                Frame.Host.Note($"Failed to initialize {LiveopsID} event.");
                return;
            }
            if (!IsWanted(found))
                return;

            // A run that is already active isn't replaced: points and prizes may be on their way.
            if (Event is { IsActive: true } known && known.UninqueId == found.UninqueId)
                known.Status = found.Status;
            else
                Take(found);
            OnInitComplete.Raise();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Report("init_and_activate_error", failure);
        }
    }

    public async Task InitNextPhase(LiveopsConfig config, UserLiveopEvent e)
    {
        try
        {
            if (await Read(config, e) is not { } found)
                return;

            if (found.ChainIndex == Event?.ChainIndex)
                Frame.Host.Note($"Next phase for {LiveopsID} has the same chain index: {found.ChainIndex}");
            else
                (nextPhase, balanceWhenFetched) = (found, Player.GetCurrency(CurrencyItemId));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Report("init_next_phase_error", failure);
        }
    }

    public virtual Task CatchUp(LiveopsConfig config, UserLiveopEvent e) => Task.CompletedTask;

    /// <summary>Goes over to the next phase. False when it couldn't be fetched; then the whole event is fetched again.</summary>
    public bool ActivateNextPhase()
    {
        if (nextPhase is not { } next)
        {
            // Just before the event's end and after it, the server has no next phase to send.
            if (Player.ServerTime < Event?.EndDate - BeforeEnd.Silence)
                Report("init_next_phase_error", new InvalidOperationException("missing next phase event data"));
            Renew().Forget($"Fetching {LiveopsID} again");
            return false;
        }

        // The player may have got some in the offers and prizes that come before the next phase.
        long balance = Player.GetCurrency(CurrencyItemId);
        bool hasChanged = balance != balanceWhenFetched;
        if (hasChanged)
            next.FirstBalance = balance;

        Forget();
        Take(next);
        Refresh();
        if (hasChanged)
            CountAgain().Forget($"Reading the balances for the next phase of {LiveopsID}");
        return true;
    }

    public void OnSceneLoaded(Router router)
    {
        timer = router.Add<Timer>(LiveopsID + "Timer");
        timer.supportWholeHors = timer.isBrief = timer.displayLastDay = true;
        timer.finishThresholdInHours = Chips.SOON_HOURS;
        timer.OnTimerFinish.Add(() => EndWhenFree().Forget($"Ending {LiveopsID}"));
        Bind(router);
        FollowBadge();
        Refresh();
        TellLeftovers().Forget($"Telling what is left of {LiveopsID}");
    }

    public void Activate(bool activateFromTrigger) => Refresh();

    public virtual void LevelChanged(bool unlockManagerIsActive)
    {
        Event?.LevelChanged(Player.GetLevel());
        Refresh();
    }

    public void UpdateTimer(DateTime serverTime)
    {
        // A countdown that is over would end a second time, while the player looks at the result.
        if (isShown && Timer.active)
            StartTimer(serverTime);
    }

    public virtual void Dispose()
    {
        Frame.Prizes.OnVcPrizesClaimedAfterEffects -= CountTokens;
        Frame.Player.OnVcUpdated -= CountSpentTokens;
        Frame.UiEvents.OnSetInteractable -= SetInteractable;
    }

    /// <summary>Whether the game has any use for that run.</summary>
    protected virtual bool IsWanted(T found) => true;

    /// <summary>Puts the event's views on the board, <see cref="Badge"/> among them. Called once, for all runs.</summary>
    protected abstract void Bind(Router router);

    /// <summary>Called when the run becomes visible, padlocked or open.</summary>
    protected virtual void Show()
    {
    }

    /// <summary>Shows the run's own picture of the currency on everything that flies.</summary>
    protected virtual void DressFlights() => Frame.Router.prizeGranter.Dress(CurrencyItemId, Event!.DynamicImages);

    /// <summary>Called when the player begins to take part.</summary>
    /// <param name="isFirstTime">True once in each run, also over several starts of the game.</param>
    protected virtual void Open(bool isFirstTime)
    {
    }

    /// <summary>Called when the run is over and its badge is about to go. <see cref="Event"/> is still set.</summary>
    protected virtual void End()
    {
    }

    protected void Tell(Moment moment) => OnMoment.Raise(moment);

    /// <summary>Keeps the run as long as the popup asks about it. The popup closes when the server takes no more answers.</summary>
    /// <param name="grace">How long after the run's end the server still takes them.</param>
    internal void KeepFor(PopUp question, TimeSpan grace = default)
    {
        questions[question] = grace;
        question.OnceClosed(() => questions.Remove(question));
    }

    /// <summary>Lets the event's currency fly from the player to its badge. The board has credited it already.</summary>
    protected Task ShowTreasure(long amount) => Configuration.SecondsAfterTreasure is float delay
        ? Frame.Router.prizeGranter.GrantPrize(new Dictionary<string, long> { [CurrencyItemId] = amount }, Frame.Bars.FindPlayer(), delayTime: delay)
        : Task.CompletedTask;

    /// <summary>Call this when the event goes on but its currency has become useless: prizes that hold some are replaced.</summary>
    protected void TellCurrencyHasLapsed() => OnUnavailable.Raise(CurrencyItemId);

    /// <summary>
    /// Lets offers appear when the player has too little of the event's currency for the bet. After the event's end it is worthless, so
    /// nothing is offered.
    /// </summary>
    internal void TellShortage(EventType moment, long bet, bool isOnArrival = false)
    {
        if (IsAvailable())
            Tell(new Moment(moment, new() { [CurrencyItemId] = bet - Player.GetCurrency(CurrencyItemId), [Moment.ON_ARRIVAL] = isOnArrival },
                ClosesPopups: true));
    }

    /// <summary>Like <see cref="TellShortage"/>. Ends when the offers have closed, and returns whether there were any.</summary>
    internal async Task<bool> OfferMore(EventType moment, long bet)
    {
        Popups popups = Frame.Router.popUps;
        bool isOffered = false;
        void Listen(PopUp popup, EventType type) => isOffered |= type == moment;
        popups.OnTriggerPopup += Listen;
        try
        {
            TellShortage(moment, bet);
            await popups.WaitForChain(moment);
            return isOffered;
        }
        finally
        {
            popups.OnTriggerPopup -= Listen;
        }
    }

    /// <summary>Restarts the event with the server's record, which may be ahead of the game's.</summary>
    protected internal async Task Renew()
    {
        Forget();
        await Frame.Liveops.PullMissing();
        if (Event == null)
            LeaveBoard();
    }

    /// <summary>Takes the event off the board after a failure. Like any other that doesn't run, it is requested again within a minute.</summary>
    protected void PutOff()
    {
        Forget();
        LeaveBoard();
    }

    /// <summary>Ends when no turn runs, and the finds of the last one are granted.</summary>
    protected Task WaitForBoard() => WaitWhile(() => !Frame.Router.board.IsBetweenTurns);

    /// <summary>See <see cref="Router.IsQuiet"/>.</summary>
    protected Task WaitForQuietBoard() => WaitWhile(() => !Frame.Router.IsQuiet);

    protected internal async Task WaitWhile(Func<bool> isSo)
    {
        while (isSo())
            await Frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, Frame.Router.UntilDestroyed);
    }

    /// <summary>The player has completed a phase that isn't the last. Fetches the next one, and then lets its popups come.</summary>
    protected async Task CompletePhase()
    {
        int phase = Event!.ChainIndex;
        await Frame.Router.popUps.TryWithLoader(
            () => Frame.Liveops.HandleEventPhaseCompleted(LiveopsID, EventType.EventPhaseCompleted));
        Tell(new Moment(
            EventType.EventPhaseCompleted, new() { ["liveops_id"] = LiveopsID, ["chain_index"] = phase }, EventId: LiveopsID));
    }

    /// <summary>Remembers on the server that the player has seen the event explained, so that no device explains it again.</summary>
    protected void CompleteTutorial() =>
        Frame.Client.CompleteLiveopsTutorial(LiveopsID).Forget($"Telling that {LiveopsID} was explained");

    protected async Task<T?> Read(LiveopsConfig config, UserLiveopEvent e)
    {
        T? found = await LiveopsEvent<T>.Init(LiveopsID, e.GetConfiguration() ?? "", Frame.Client, Frame.Catalog, config);
        Frame.Cache.LoadToCache(found?.DynamicImages);
        return found;
    }

    private void Take(T found)
    {
        (Event, nextPhase) = (found, null);
        if (!found.IsActive || Frame.Preferences.GetText(LiveopsID) == found.UninqueId)
            return;

        Frame.Preferences.SetText(LiveopsID, found.UninqueId);
        if (Player.virtualCurrency.ContainsKey(CurrencyItemId))
            Player.virtualCurrency[CurrencyItemId] = found.FirstBalance;
    }

    /// <summary>Shows and opens the event as far as the player's level allows. Call this after any change.</summary>
    private void Refresh()
    {
        if (timer == null || !IsEventActive || Player.GetLevel() < Event!.LockStartingLevel)
            return;

        try
        {
            if (!isShown)
            {
                isShown = true;
                StartTimer(Player.ServerTime);
                Show();
                DressFlights();
                DrawTreasures(Event.DynamicImages).Forget($"Drawing the treasures of {LiveopsID}");
            }
            if (!isOpen && IsAvailable())
            {
                isOpen = true;
                RememberEnd();
                OnAvailable.Raise(CurrencyItemId);
                Open(Join());
            }
            RenderBadge();
        }
        catch (Exception failure)
        {
            Report("post_init_and_activate_error", failure);
        }
    }

    private void StartTimer(DateTime serverTime)
    {
        Timer.Color = WebColors.Read(Event!.TimerTextColor);
        Timer.StartTimer(Event.GetSecondsRemaining(serverTime));
    }

    private Task DrawTreasures(List<Dictionary<string, object?>> images)
    {
        PillarManager pillars = Frame.Router.board.pillarManager;

        // The server may send treasures that this version of the game doesn't know.
        return Task.WhenAll(
            from treasure in BucketItemIds.GroupBy(id => Frame.Catalog.Find(id)?.DisplayName)
            where treasure.Key != null
            select Draw(treasure.Key, images.Find(image => treasure.Contains(image.GetValueOrDefault("id") as string))));

        async Task Draw(string treasure, Dictionary<string, object?>? image)
        {
            // A picture from the web may come late, or never.
            pillars.SetDynamicImages(treasure, TreasurePicture == null ? null : Frame.Host.Assets.GetPicture(TreasurePicture));
            if (image != null && await Pictures.Of(Frame.Host).LoadSprite(image) is { } own)
                pillars.SetDynamicImages(treasure, own);
        }
    }

    private bool Join()
    {
        // Older versions of the game stored the run of some events under this longer key.
        string run = Event!.UninqueId;
        bool isFirstTime = Frame.Preferences.GetText(JoinedKey) != run && Frame.Preferences.GetText(LiveopsID + JOINED) != run;
        Frame.Preferences.SetText(JoinedKey, run);
        return isFirstTime;
    }

    /// <summary>Takes over the server's balance. Only the server knows whether the new phase has brought more of the currency.</summary>
    private async Task CountAgain()
    {
        await Frame.Router.TakeOverBalances(Player);
        RenderBadge();
    }

    /// <summary>Ends the run when the finds of the last turn are granted, and no question about it is open.</summary>
    private async Task EndWhenFree()
    {
        T? ending = Event;
        await WaitForBoard();
        await WaitWhile(() =>
        {
            foreach (PopUp question in questions.Keys.Where(open => Player.ServerTime >= ending?.EndDate + questions[open]).ToArray())
                Frame.Router.popUps.Close(question);
            return IsBusy || questions.Count > 0;
        });

        if (ending == null || ending != Event)
            return;

        TellLeftovers().Forget($"Telling what is left of {LiveopsID}");
        Forget();
        LeaveBoard();
    }

    private void LeaveBoard()
    {
        HideBadge();
        Frame.Router.board.OmitLapsedTreasures();
    }

    private void Forget()
    {
        Timer.StopTimer(hideTimer: true);
        End();
        bool wasOpen = isOpen;
        (Event, isShown, isOpen, isKeptLocked) = (null, false, false, false);
        if (wasOpen)
            OnUnavailable.Raise(CurrencyItemId);
    }

    /// <summary>Reports a failure. The game goes on without the event.</summary>
    private void Report(string eventName, Exception failure)
    {
        Frame.Host.Report($"The event {LiveopsID}", failure);
        LiveopsEventHandler.SendErrorEvent(eventName, LiveopsID, failure.Message);
    }
}
