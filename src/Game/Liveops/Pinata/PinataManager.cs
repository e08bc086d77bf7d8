using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// An event with a toy that is hit until it opens, such as a paper donkey. The player collects tools for hitting on the board, and uses them
/// in the event's own scene.
/// </summary>
public abstract partial class PinataManager : TimedEvent<Pinata>, IVirtualCurrencyHandler, IBucketItemHandler, ICollectableRewardGranter
{
    private const float GRACE_SECONDS = 0.5f;

    private readonly Tolvik.Game game;
    private readonly Collectables treasures;
    private readonly PinataTerms terms;
    private readonly PinataVisit visit;

    protected PinataManager(EventFrame frame, Tolvik.Game game, Collectables treasures, string liveopsId, PinataTerms terms) : base(frame, liveopsId)
    {
        (this.game, this.treasures, this.terms) = (game, treasures, terms);
        visit = new PinataVisit(frame, this, terms);
        OnInitComplete += ReportJoining;
    }

    public override string CurrencyItemId => terms.Currency;
    public override string[] BucketItemIds => [terms.Treasure];

    /// <summary>The scene's configuration for the current run.</summary>
    internal PinataGamesConfig Scene { get; private set; } = new();

    protected override bool IsBusy => visit.IsRunning;
    protected override string ConfigurationName => "Pinata";

    public override bool IsAvailable() => base.IsAvailable() && (!Event!.IsCompleted || HasNextPhase);

    /// <summary>Lets the tools fly to the badge. The board has credited them already.</summary>
    public async Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        if (!BucketItemIds.Contains(collectableId) || !IsAvailable() || treasures.ById(collectableId) is not { } treasure)
            return;

        // Content may fill the treasure with something else.
        long tools = treasure.GetVcs(Player.GetLevelForMultiplier(), Frame.Turns.Bet).GetValueOrDefault(terms.Currency);
        if (tools == 0)
            return;

        Send("bat_collected", "pillar", amount: Frame.Turns.Bet);
        await ShowTreasure(tools);
        RenderBadge();
    }

    public override void Dispose()
    {
        base.Dispose();
        Frame.Prizes.OnVcPrizesClaimed -= ReportTools;
        Player.OnBankRead -= ShowBank;
        Frame.Host.App.OnPauseChanged -= LeaveWhenAway;
    }

    /// <summary>Grants the prizes after a visit, and raises the moments that follow.</summary>
    internal async Task Return(PinataMiniGame game, string reason, Dictionary<string, long> bankBefore)
    {
        Pinata pinata = Event!;
        Send("exit_pinata_world", reason);
        Task quitting = game.Quit();
        quitting.Forget($"Leaving the match of {LiveopsID}");
        foreach (CatalogItem prize in game.BundlePrizeBank)
            await Grant(prize);

        await Frame.Router.popUps.WithLoader(() => Task.WhenAny(quitting), GRACE_SECONDS);

        // Hits that the server hasn't received don't count: the player gets the tools for them back, and has to repeat them.
        if (game.IsInDoubt)
            await Frame.Router.TakeOverBalances(Player);
        else
            await Frame.Prizes.CheckBank(bankBefore);
        if (game.IsInDoubt || (pinata.IsCompleted && pinata.IsLastPhase()))
            await Renew();
        RenderBadge();
        await TellWhatFollows(Event ?? pinata);
    }

    internal Dictionary<string, object?> Resolve(Mission mission) =>
        PrizeOf(mission).ResolvePrizes(Event!.VcMultiplierid, Player.GetLevel(), 1);

    /// <summary>Called after the visit in which the last toy was opened.</summary>
    protected virtual void Complete()
    {
    }

    protected override void Bind(Router router)
    {
        Sticker badge = router.Put(Place.Left1, LiveopsID + "Badge", new StickerLayout(terms.Kind.Thing, "sticker" + terms.Kind.Dye));
        router.prizeGranter.Add(terms.Currency, LiveopsID + "Tools", terms.Currency, badge.Counter!);
        Badge = badge;
        router.transitions.transitionCanvasContainer.AddClouds(terms.Kind.Thing, $"Minigame-{LiveopsID}");

        // Presses on the padlock, and those that only stop auto-play, are reported, too.
        foreach (SceneEvent press in (SceneEvent[])[badge.OnClick, badge.OnLockedClick])
            press.Add(() => Send("pinata_badge_clicked"));
        Frame.Slots.PillarFx.Add(() => IsAvailable() ? Scene.PillarFx : null);
        Frame.Prizes.OnVcPrizesClaimed += ReportTools;
        Player.OnBankRead += ShowBank;
        Frame.Host.App.OnPauseChanged += LeaveWhenAway;
        ReportJoining();
    }

    protected override void Show()
    {
        Assets assets = Frame.Host.Assets;
        string scene = Event!.SceneId;
        Scene = assets.NamesOf<PinataGamesConfig>().Contains(scene) ? assets.Load<PinataGamesConfig>(scene).Result! : new PinataGamesConfig();
        ReportLogin();
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> badge = base.DescribeBadge();
        bool isOver = Event!.IsCompleted && Event.IsLastPhase();
        (badge["isComplete"], badge["show_counter"]) = (isOver, !isOver);
        return badge;
    }

    protected override void RenderBadge()
    {
        base.RenderBadge();

        // The badge is marked when the player has enough tools to open the current toy.
        if (Badge is not Sticker badge || Event is not { IsActive: true } pinata)
            return;

        badge.ToggleBadge(IsAvailable() && Player.GetCurrency(terms.Currency) >= pinata.LastGoal - pinata.LastScore, 1);

        // Tools are useless when all toys are open, so their counter is hidden.
        if (!IsAvailable())
            badge.Counter?.Hide();
    }

    protected override async Task Press()
    {
        if (!Event!.IsCompleted)
            await base.Press();
        else if (await Frame.Router.popUps.FindAsync(Scene.CompletePopup) is { } popup)
        {
            await EventCanvas.Fill(popup, Scene.Kind.Dye, Scene.Kind.Thing, $"{Scene.Kind.Done}\nMore of them come soon.");
            await Frame.Router.popUps.Open(popup);
        }
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popUps = Frame.Router.popUps;
        if (await popUps.FindAsync(terms.Popup) is not GaePopup popup || Event == null)
            return null;

        await popUps.TryWithLoader(() => popup.Render(Event!.LastScore, Timer, DescribeEntry()));
        return LeadToScene(popup, popup.OnPlayPopup, _ => visit.Stay());
    }

    private CatalogItem PrizeOf(Mission mission) => Frame.Catalog.GetValidPrize(mission);

    private EntryPopupViewModel DescribeEntry()
    {
        Pinata pinata = Event!;
        Mission current = pinata.Missions[Math.Min(pinata.CurrentMission, pinata.Missions.Count - 1)];
        return new EntryPopupViewModel
        {
            gaeData = new Dictionary<string, object?>
            {
                ["dynamicImages"] = pinata.DynamicImages,
                ["currentMission"] = current.ToDictionary(),
                ["prizes"] = Resolve(current),
            },
            hideCloseButton = pinata.HideCloseButton,
            showProgressBar = pinata.EntryPopupShowProgressBar,
            grandPrizes = pinata.EntryPopupShowGrandPrize ? Resolve(pinata.Missions[^1]) : null,
            consecutiveEventViewData = pinata.IsConsecutive
                ? new(true, pinata.ChainIndex, pinata.ChainTotal, pinata.EntryPopupShowChainIndex, pinata.EntryPopupShowGrandPrizeChainIndex)
                : default,
        };
    }

    /// <summary>Grants a prize. A failure is only reported, so that the other prizes are still granted.</summary>
    private async Task Grant(CatalogItem prize)
    {
        try
        {
            await Frame.Prizes.GrantPrizes(prize, Event!.VcMultiplierid, terms.Source, source: LiveopsID, sourceId: Event.UninqueId);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Report($"Giving a prize of {LiveopsID}", failure);
        }
    }

    private async Task TellWhatFollows(Pinata pinata)
    {
        if (pinata.IsCompleted)
            Complete();

        if (pinata.IsCompleted && !pinata.IsLastPhase())
            await CompletePhase();
        else
            Tell(new Moment(pinata.IsCompleted ? terms.Completed : terms.Back, EventId: LiveopsID));
    }

    /// <summary>Leaves the scene when the app goes into the background: the player may not come back, and the hits should count.</summary>
    private void LeaveWhenAway(bool isAway)
    {
        if (isAway)
            visit.Leave("go_to_background").Forget($"Leaving {LiveopsID}");
    }

    private void ShowBank()
    {
        visit.TakeUntold();
        RenderBadge();
    }
}
