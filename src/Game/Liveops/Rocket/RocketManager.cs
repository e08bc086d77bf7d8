using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Rocket = Kestrane.Tolvik.Rocket;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>
/// The rocket event on the main board. Rockets lie on pillars, and fly in a scene of their own, where each second in the air is worth more
/// until the rocket bursts. Prizes are granted when the player is back on the board.
/// </summary>
public sealed partial class RocketManager : TimedEvent<Rocket>, IVirtualCurrencyHandler, IBucketItemHandler, ICollectableRewardGranter
{
    internal const string ENTRY_POPUP_ID = "rocketPopup";
    private const string ROCKET_LIVEOPS = "Rocket", ROCKET_COLLECTABLE = "rocket_collectable";
    private const float GRACE_SECONDS = 0.5f;

    private readonly Collectables treasures;
    private readonly RocketVisit visit;

    public RocketManager(EventFrame frame, TitleData titleData, Characters characters, Collectables treasures) : base(frame, ROCKET_LIVEOPS)
    {
        this.treasures = treasures;
        visit = new RocketVisit(frame, this, titleData, characters);
        Player.OnRocketChanged += ReportRockets;
        Player.OnBankRead += RenderBadge;
    }

    public override string CurrencyItemId => Currencies.ROCKETS;
    public override string[] BucketItemIds => [ROCKET_COLLECTABLE];

    /// <summary>The player is in the event's scene, or on the way there.</summary>
    public bool IsInScene => visit.IsRunning;

    protected override bool IsBusy => visit.IsRunning;
    protected override bool HasMark => true;

    /// <summary>True once in each run. The server doesn't say when the popup should open.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    /// <summary>Lets the rockets fly to the badge. The board has credited them already.</summary>
    public async Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        if (collectableId != ROCKET_COLLECTABLE || !IsAvailable() || treasures.ById(collectableId) is not { } treasure)
            return;

        long rockets = treasure.GetVcs(Player.GetLevelForMultiplier(), Frame.Turns.Bet).GetValueOrDefault(Currencies.ROCKETS);
        await ShowTreasure(rockets);
        RenderBadge();
    }

    public override void Dispose()
    {
        base.Dispose();
        Player.OnRocketChanged -= ReportRockets;
        Player.OnBankRead -= RenderBadge;
    }

    internal Task Fill(GaePopup popup, Timer? timer)
    {
        Rocket rocket = Event!;
        Dictionary<string, object?> way = Frame.Bars.Create(rocket.GaeBase, popup.GaeBar).FillGaeDataForGaeBar();
        way["dynamicImages"] = rocket.BarImages;
        return Frame.Router.popUps.TryWithLoader(() => popup.Render(rocket.GaeBase.Score, timer, new EntryPopupViewModel { gaeData = way }));
    }

    /// <summary>Grants the prizes of all flights when the player is back on the board. The server has already paid them.</summary>
    internal async Task Return(RocketMiniGame game, PrizeBank barPrizes, Dictionary<string, long> bankBefore)
    {
        Send("rocket_world_exited");
        bool isCompleted = isBarCompleted;
        isBarCompleted = false;
        Task quitting = game.QuitGame();
        quitting.Forget("Leaving the match of the rockets");
        var occasion = new PrizeOccasion(RewardGainSource.None, ROCKET_LIVEOPS, Event!.UninqueId);
        await Frame.Prizes.GrantVirtualCurrencies(game.TotalCashoutsPrizes, occasion);
        await Frame.Prizes.GrantPrizes(barPrizes, RewardGainSource.Gae, source: ROCKET_LIVEOPS, sourceId: Event.UninqueId);
        await Frame.Router.popUps.WithLoader(() => Task.WhenAny(quitting), GRACE_SECONDS);

        if (game.IsInDoubt)
        {
            await Frame.Router.TakeOverBalances(Player);
            await Renew();
        }
        else
            await Frame.Prizes.CheckBank(bankBefore);
        RenderBadge();
        Tell(new Moment(isCompleted ? EventType.CompleteRocket : EventType.BackFromRocket));
    }

    protected override void Bind(Router router)
    {
        Sticker badge = router.Put(Place.Left1, "rocketBadge", new StickerLayout("rocket", "stickerRocket"));
        router.prizeGranter.Add(Currencies.ROCKETS, "rockets", Currencies.ROCKETS, badge.Counter!);
        Badge = badge;
        router.transitions.transitionCanvasContainer.AddClouds("rocket", visit.SceneId);
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            Send("rocket_event_joined");
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        Popups popUps = Frame.Router.popUps;
        if (await popUps.FindAsync(ENTRY_POPUP_ID) is not GaePopup popup || Event == null)
            return null;

        Send("rocket_event_popup");
        await Fill(popup, Timer);

        return LeadToScene(popup, popup.OnPlayPopup, _ => visit.Stay());
    }
}
