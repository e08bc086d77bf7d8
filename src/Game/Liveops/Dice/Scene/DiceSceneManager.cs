using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>A visit to the board: the way there, the controls, and the way back with the prizes.</summary>
public sealed partial class DiceSceneManager(EventFrame frame, DiceEventsManager dice, TitleData titleData, Characters characters)
    : SceneVisit<DiceCanvas>(frame)
{
    private const string EXPLAINED = "DiceExplained", ENDED_POPUP_ID = "diceEventEndedPopup";
    private const float SECONDS_TO_READ = 0.3f;

    /// <summary>The key for the run whose bet the device remembers. The name of the bet table is appended.</summary>
    private const string BETS_OF = "DiceBetsOf";

    private DiceEvent run = null!;

    private GaeBarHandler? bar;
    private bool isTurnInProgress, isOver;

    public override string SceneId => "Minigame-Dice";
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => dice.SceneImages;

    protected override bool CanPlayOn => Throws >= Bet.Smallest;

    /// <summary>Doesn't depend on the locked controls: a new player can press only the dice, without being in a round.</summary>
    protected override bool IsInRound => isTurnInProgress || !Canvas.spinButton.isInteractable;

    public bool ShowGoldenIntroduction { get; set; }

    /// <summary>The player has enough throws for the smallest bet on the event's present board.</summary>
    public bool HasThrows => Throws >= MakeBet(dice.Event!).Smallest;

    /// <summary>The player hasn't been to the picnic in this run.</summary>
    private bool IsNew => run.Config.show_introduction_flow && Frame.Preferences.GetText(EXPLAINED) != run.UninqueId;

    /// <summary>The moment at which too few throws are left.</summary>
    private EventType OutOfThrows => run.IsGoldenBoard ? EventType.OutOfDiceRollsGold : EventType.OutOfDiceRolls;

    private Player Player => Frame.Player;
    private long Throws => Player.GetDiceSpinTokens();

    /// <summary>The bet of the current visit. The next visit may be on another level, with other bets.</summary>
    private Bet Bet { get; set; } = null!;

    /// <summary>Ends when the player is back, or the scene couldn't be opened.</summary>
    public async Task Visit()
    {
        run = dice.Event!;
        (isTurnInProgress, isOver) = (false, false);
        try
        {
            await Stay();
        }
        finally
        {
            Player.OnDiceSpinTokensChanged -= ShowThrows;
            dice.ShowCurrencyAt(null);
            bar?.Dispose();
            bar = null;
            run.QuitMiniGame().Forget("Leaving the picnic's match");
        }
    }

    /// <summary>Describes a milestone's prize or the grand prize for the views.</summary>
    public Dictionary<string, object?> DescribePrize(IPrizeBundleSet prize) => Frame.Catalog.ResolvePrizesWithGift(
        Frame.Catalog.GetValidPrize(prize), dice.Event!.EventSceneGae.VCMultipliersId, Player.GetLevel());

    protected override async Task Arrive()
    {
        Follow(await run.CreateDiceMiniGame());
        Bet = MakeBet(run);

        string animal = characters.FindPlayingModel(Player);
        await Canvas.gamePlay.Load(run.TrailAddressable, animal, run.DiceMiniGame!.CurrentLocation, run.IsGoldenBoard && !ShowGoldenIntroduction);
        await ShowBar();
        ShowContent();
        ShowTiles(withPulse: false);
        Canvas.tokensCounter.SetValue(IsNew ? 0 : Throws, 0);
        Canvas.countdown.StartTimer(run.GetSecondsRemaining(Player.ServerTime));
        EndWith(run.EndDate, "Dice", Currencies.DICE_POINTS);
        dice.ShowCurrencyAt(Canvas.tokensCounter);
        Player.OnDiceSpinTokensChanged += ShowThrows;
        Listen();
    }

    protected override void Begin()
    {
        dice.SendWorldOpened();
        Introduce().Forget("Beginning a visit to the picnic");
    }

    protected override Task TellEnd(string dye, string picture, bool canPlayOn) =>
        canPlayOn ? base.TellEnd(dye, picture, canPlayOn) : Frame.Router.popUps.OpenAndBlockUntilDeactivated(ENDED_POPUP_ID);

    protected override async Task Return(string reason)
    {
        run.QuitMiniGame().Forget("Leaving the picnic's match");
        try
        {
            await dice.ComeBack();
        }
        finally
        {
            await Frame.Prizes.CheckBank(BankAtStart);
        }
    }

    /// <summary>The first bet of a run is low: its first throws are a gift, and an old high bet shouldn't use up several at once.</summary>
    private Bet MakeBet(DiceEvent picnic)
    {
        string key = BETS_OF + picnic.BetConfigKey;
        bool isFirst = Frame.Preferences.GetText(key) != picnic.UninqueId;
        Frame.Preferences.SetText(key, picnic.UninqueId);
        return new Bet(
            titleData, Frame.Preferences, picnic.BetConfigKey, Throws, Player.GetLevel(), isInTutorial: isFirst, showMaxPossibleBetAsHigh: true);
    }

    private void Listen()
    {
        Canvas.spinButton.SetIsAutoPlayAllowed(true);
        Canvas.spinButton.OnButtonClicked += Roll;
        Canvas.spinButton.OnAutoPlayOn.Add(Roll);
        Canvas.betButton.OnClick.Add(ChangeBet);
        Canvas.infoButton.OnClick.Add(() => Canvas.Explain(run.IsGoldenBoard, Images).Forget("Explaining the picnic"));
        Canvas.missionInfoButton.OnClick.Add(() => ShowMissions().Forget("Showing the picnic's missions"));
    }

    /// <summary>Shows the ring and the piece. New players get an explanation and their first throws.</summary>
    private async Task Introduce()
    {
        bool isNew = IsNew;
        try
        {
            await Canvas.gamePlay.Enter();
            if (ShowGoldenIntroduction)
                await Canvas.gamePlay.IntroduceGoldenBoard();
            if (isNew)
            {
                await Frame.Clock.Delay(BEFORE_POPUP, Canvas.UntilDestroyed);
                await Canvas.Explain(run.IsGoldenBoard, Images);
                Frame.Preferences.SetText(EXPLAINED, run.UninqueId);
                await Frame.Clock.Delay(SECONDS_TO_READ, Canvas.UntilDestroyed);
                Canvas.tokensCounter.IncreaseValue(Throws, 1);
            }

            ShowGoldenIntroduction = false;
        }
        finally
        {
            // A new player has to throw the dice before using other controls.
            if (Canvas.Exists() && !isOver)
                Canvas.Unlock(onlyDice: isNew && Throws >= Bet.value);
        }

        if (!isOver && Throws < Bet.value)
            OfferThrows(isOnArrival: true);
    }

    private async Task ShowBar()
    {
        MissionHandler points = run.EventSceneGae;
        bar?.Dispose();
        bar = Frame.Bars.Create(
            new BarOwner(Currencies.DICE_BERRIES, run.Id, Frame.Catalog.GetCurrencyDynamicImages(Currencies.DICE_BERRIES), run.TimerTextColor),
            points, Canvas.gaeBar, Canvas.prizeGranter);
        bar.PointsOrigin = Canvas.gamePlay.player.Transform;
        dice.FollowBoardBar(bar);
        await Task.WhenAll(
            Canvas.gaeBar.Render(bar.FillGaeDataForGaeBar(), points.Score, timer: null, isReloaded: false, isWithDelay: false, isLock: false),
            Canvas.milestones.Render(points.CurrentMissionIndex, run.SceneMissions.Count, DescribeGrandPrize()));
    }

    /// <summary>The golden board has no end, and so no grand prize.</summary>
    private Dictionary<string, object?> DescribeGrandPrize() => run.IsGoldenBoard ? [] : DescribePrize(run.GrandPrize);

    private void ShowTiles(bool withPulse)
    {
        var prizes = run.DiceMiniGame!.BoardConfig.rewards.ToDictionary(tile => tile.Key, tile => Describe(tile.Value));
        Canvas.gamePlay.Board.Render(prizes, run.Config.trail_length, run.IsGoldenBoard && !ShowGoldenIntroduction, withPulse);
        Canvas.RenderBet(Bet, Throws);
    }

    private Dictionary<string, long> CountPrizes(IPrizeBundleSet prize, int bet) =>
        Frame.Catalog.GetValidPrize(prize).GetVcsPrizes(run.VCMultipliersId, Player.GetLevel(), bet);

    /// <summary>Describes a tile's prize. The bet multiplies currencies, but not items.</summary>
    private DiceTilePrize Describe(IPrizeBundleSet tile)
    {
        CatalogItem item = Frame.Catalog.GetValidPrize(tile);
        Dictionary<string, object?> prizes = Frame.Catalog.ResolvePrizesWithGift(item, run.VCMultipliersId, Player.GetLevel());
        foreach ((string code, object? amount) in item.ProcessVcPrizes(CountPrizes(tile, Bet.value)))
            prizes[code] = amount;
        return DiceTilePrize.Of(prizes);
    }

    private void ChangeBet()
    {
        int before = Bet.value;
        Bet.Increase(Throws, isBoosterActive: false);
        ShowTiles(withPulse: true);
        if (Bet.value == before && Bet.IsChoice)
            Canvas.TellHighestBet(before).Forget("Telling the highest bet at the picnic");
    }

    private Task ShowMissions()
    {
        MissionHandler points = run.EventSceneGae;
        int active = points.AreAllMissionsCompleted() ? run.SceneMissions.Count : points.CurrentMissionIndex;
        DiceMissionItemData[] missions = [.. run.SceneMissions.Select((mission, index) => new DiceMissionItemData(
            index, mission.goal,
            index < active ? DiceMilestoneState.Completed : index == active ? DiceMilestoneState.Active : DiceMilestoneState.Idle,
            DescribePrize(mission)))];
        return Canvas.ShowMissions(missions, points.Score, DescribeGrandPrize(), run.GetSecondsRemaining(Player.ServerTime), Images);
    }

    /// <summary>Called for every change, so that bought throws are shown, too.</summary>
    private void ShowThrows(bool isAdded, long amount)
    {
        if (!Canvas.Exists())
            return;

        Bet.CheckForNewMaxBetAvailable(Throws);
        Canvas.RenderBet(Bet, Throws);
    }

    private void OfferThrows(bool isOnArrival = false) => dice.TellShortage(OutOfThrows, Bet.value, isOnArrival);
}
