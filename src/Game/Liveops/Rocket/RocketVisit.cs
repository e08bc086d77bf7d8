/*
 * Runs a stay at the launch pad, from loading the scene to handing the collected prizes back.
 * Arrive fills the fields and subscribes to the player's bank, Begin gives the welcome, and Return
 * ends the subscriptions. In between, Play drives a round: Launch sends the bet, Fly ticks the
 * game frame by frame, and once the player has pressed on, the prizes go into the basket and the
 * points onto the bar. Cashout arrives from a button while Fly is still looping, and hands its
 * animation over through a field. While isPlaying is set, no second round can start.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Rocket = Kestrane.Tolvik.Rocket;

namespace Kestrane.Tarnhold;

/// <summary>A visit to the launch pad. Each flight costs the rockets that were bet, and pays only when the player gets off in time.</summary>
internal sealed class RocketVisit(EventFrame frame, RocketManager manager, TitleData titleData, Characters characters)
    : SceneVisit<RocketCanvas>(frame)
{
    private const string BET_CONFIG_KEY = "rocket_bet_per_level", GAE_CURRENCY = Currencies.ROCKETS + "GAE";
    /// <summary>
    /// The preference under this key holds the id of the event explained last, so an event with
    /// another id is explained again.
    /// </summary>
    private const string EXPLAINED = "RocketExplained";
    private const string EMPTY_POPUP_ID = "outOfRocketsPopup", FAILED_POPUP_ID = "rocketFailedPopup";

    /// <summary>A wait that is shorter than this shows no loader.</summary>
    private const float LOADER_GRACE_SECONDS = 0.8f;

    /// <summary>The number of animals: the pilot and those who watch.</summary>
    private const int CREW = 3;
    private static readonly string[] animals = ["Characters/Fox", "Characters/Bear", "Characters/Rabbit", "Characters/Panda"];

    /// <summary>
    /// Prizes from the bar since arrival. They are kept apart from the flights' prizes, which the
    /// game totals itself, and go to the manager in Return.
    /// </summary>
    private readonly PrizeBank barPrizes = new();
    private Rocket rocket = null!;
    private RocketMiniGame game = null!;
    private GaeBarHandler? bar;

    /// <summary>Null outside a visit.</summary>
    private Bet? bet;
    /// <summary>
    /// The animation of the cashout, set by Cashout and awaited by Fly. It starts out completed, so
    /// a flight without a cashout has nothing to wait for.
    /// </summary>
    private Task keeping = Task.CompletedTask;
    /// <summary>
    /// The report of the flight's end. Fly starts it, and GrantPoints collects its bundles after
    /// the result has been shown.
    /// </summary>
    private Task<List<PrizeBundle>> telling = Task.FromResult<List<PrizeBundle>>([]);
    /// <summary>
    /// True from just before the launch request until the round is over, even if the round fails.
    /// </summary>
    private bool isPlaying;

    public override string SceneId => "Vezid_Azozo_Scene";
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => manager.Images;

    /// <summary>The match of the present visit, for reports.</summary>
    public RocketMiniGame? Game => IsRunning ? game : null;
    public GaeBarHandler? Bar => bar;

    /// <summary>Outside a visit, the bet with which the next one begins.</summary>
    public Bet Bet => bet ?? MakeBet();

    /// <summary>
    /// Measured against the smallest bet and not the chosen one, because CheckBet lowers a bet that
    /// the bank can't cover.
    /// </summary>
    protected override bool CanPlayOn => Rockets >= Bet.Smallest;

    private Player Player => Frame.Player;
    private long Rockets => Player.GetRocketCurrency();

    protected override async Task Arrive()
    {
        // A visit needs a present event; the methods below read this field without checking it.
        rocket = manager.Event!;
        isPlaying = false;
        barPrizes.Clear();
        Follow(game = await rocket.CreateRocketMiniGame(Frame.Catalog, Player.GetLevel()));

        string pilot = characters.FindPlayingModel(Player);
        // The pilot comes first and is left out of the watchers, so no animal appears twice. With
        // "Characters/Fox" as pilot, the bear and the rabbit watch.
        await Canvas.stage.Load(
            rocket.GroundImageAddress, rocket.RocketGameObjectAddress, [pilot, .. animals.Where(animal => animal != pilot).Take(CREW - 1)]);
        Canvas.Render(Rockets, rocket.GetSecondsRemaining(Player.ServerTime), rocket.Course.BestCashoutAltitude, rocket.Course.MaxPrizes.Keys);
        EndWith(rocket.EndDate, "Rocket", "rocket");
        Canvas.ruler.face.ShowFace(Player.Face, Player.DefaultAvatar);
        await ShowBar();

        // From here on Bet returns this one object. Before, every read made a new one, on which a
        // change or a handler would be lost.
        bet = MakeBet();
        bet.OnHigherBetAvailable += TellHigherBet;
        ShowBet();
        manager.ShowCurrencyAt(Canvas.rocketsCounter);
        Player.OnRocketChanged += CountRockets;
        Player.OnBankRead += ShowRockets;
        Listen();
    }

    protected override void Begin()
    {
        manager.Send("rocket_world_entered");
        Welcome().Forget("Beginning a visit to the rockets");
    }

    protected override async Task Return(string reason)
    {
        manager.ShowCurrencyAt(null);
        Player.OnRocketChanged -= CountRockets;
        Player.OnBankRead -= ShowRockets;
        bar?.Dispose();
        bar = null;
        await manager.Return(game, barPrizes, BankAtStart);
        // Cleared last, so Bet stays the visit's own while the manager finishes; afterwards it is
        // made afresh from the current bank and level.
        bet = null;
    }

    private Bet MakeBet() => new(titleData, Frame.Preferences, BET_CONFIG_KEY, Rockets, Player.GetLevel(), isInTutorial: false);

    private void Listen()
    {
        Canvas.OnLaunchClicked.Add(() => Play().Forget("Flying a rocket"));
        Canvas.OnCashoutClicked.Add(Cashout);
        Canvas.OnSkip.Add(() => game.SkipToEnd());
        Canvas.OnBetClick.Add(ChangeBet);
        Canvas.OnInfo.Add(() => Explain().Forget("Explaining rockets"));
        Canvas.OnBarClick.Add(() => ShowWay().Forget("Showing the rocket's prizes"));
    }

    private async Task Welcome()
    {
        // The id is stored after the explanation has closed, so one that fails is shown again on
        // the next visit.
        if (Frame.Preferences.GetText(EXPLAINED) != rocket.UninqueId)
        {
            await Explain();
            Frame.Preferences.SetText(EXPLAINED, rocket.UninqueId);
        }
        // Waits for the explanation, so that an offer of rockets doesn't come up on top of it.
        CheckBet(isOnArrival: true);
    }

    /// <summary>Offers rockets when the player has too few for the bet, and lowers the bet to the rockets that are left.</summary>
    private void CheckBet(bool isOnArrival = false)
    {
        if (Rockets >= Bet.value)
            return;

        // The offer goes first because it reports Bet.value. With a bet of 10 and 4 rockets left,
        // the shortage is told for 10, not for the lowered bet.
        OfferRockets(isOnArrival);
        // With an empty bank there is nothing to lower the bet to, so it stays as chosen.
        if (Rockets == 0)
            return;

        Bet.Increase(Rockets, isBoosterActive: false);
        ShowBet();
    }

    private void OfferRockets(bool isOnArrival = false)
    {
        manager.Send("insufficient_rockets");
        manager.TellShortage(EventType.OutOfRockets, Bet.value, isOnArrival);
    }

    private Task Explain()
    {
        manager.Send("info_clicked");
        return Canvas.Explain(Images);
    }

    private async Task ShowBar()
    {
        bar = Frame.Bars.Create(
            new BarOwner(GAE_CURRENCY, rocket.Id, rocket.BarImages, StartingLevelAvailable: rocket.StartingLevelAvailable), rocket.GaeBase,
            Canvas.gaeBar, Canvas.prizeGranter);
        manager.FollowBar(bar);
        await Canvas.gaeBar.Render(
            bar.FillGaeDataForGaeBar(), rocket.GaeBase.Score, timer: null, isReloaded: false, isWithDelay: false, isLock: false);
    }

    private async Task ShowWay()
    {
        // If the popup can't be found or has another type, the press has no effect.
        if (await Canvas.popUps.FindAsync(RocketManager.ENTRY_POPUP_ID) is not GaePopup popup)
            return;

        await manager.Fill(popup, timer: null);
        await Canvas.popUps.Open(popup);
    }

    private void ChangeBet()
    {
        manager.Send("bet_clicked");
        Bet.Increase(Rockets, isBoosterActive: false);
        ShowBet();
        Canvas.TellBet(Bet.value, isAdvice: false).Forget("Telling a bet");
    }

    private void ShowBet()
    {
        // Shows the value at the longest flight time. The course gives amounts for one rocket,
        // scaled to the player's level, which are then multiplied by the bet: 40 coins at a bet of
        // 5 show as 200.
        int seconds = rocket.Course.MaxTimeSeconds;
        IReadOnlyDictionary<string, long> prizes = rocket.Course.PrizesAt(
            seconds, (code, amount) => Frame.Catalog.Scale(rocket.GaeBase.VCMultipliersId, Player.GetLevel(), code, amount));
        Canvas.RenderBet(Bet, seconds, RocketCourse.Multiply(prizes, Bet.value));
    }

    private void TellHigherBet(int highest)
    {
        // Stays quiet during a round, where a popup would cover the flight, and when the bet is
        // already the highest.
        if (Bet.value < highest && !isPlaying)
            Canvas.TellBet(highest, isAdvice: true).Forget("Telling a higher bet");
    }

    private void ShowRockets()
    {
        // During a round the counter is left to Launch and Fly, so that a bank read doesn't
        // disturb its count.
        if (Canvas.Exists() && !isPlaying)
            Canvas.ShowRockets(Rockets);
    }

    /// <summary>Called for every change, so that bought rockets are counted, too.</summary>
    private void CountRockets(bool isAdded, long amount)
    {
        if (!Canvas.Exists())
            return;

        // Both arguments are ignored. The total is read from the bank again, so gains and losses
        // take the same path.
        Bet.CheckForNewMaxBetAvailable(Rockets);
        ShowBet();
    }

    private async Task Play()
    {
        // A press is dropped during a round, and also while something else has locked the
        // controls.
        if (isPlaying || !Canvas.controls.IsInteractable)
            return;

        manager.Send("launch_clicked");
        if (Rockets < Bet.value)
        {
            OfferRockets();
            TextPopup message = await Canvas.popUps.FindOrThrow<TextPopup>(EMPTY_POPUP_ID);
            message.Render(rocket.SourceOfTools);
            await Canvas.popUps.Open(message);
            return;
        }

        // Set before the first await on this path, so a second press can't slip in while the
        // server is answering.
        isPlaying = true;
        Canvas.controls.IsInteractable = false;
        try
        {
            if (await Launch(Bet.value))
                await Fly(Bet.value);
        }
        finally
        {
            isPlaying = false;
            // This also runs after a cancellation, when the canvas may already be destroyed.
            if (Canvas.Exists())
                Canvas.controls.IsInteractable = true;
        }
    }

    /// <summary>Starts a flight. Without an answer the rocket stays on the pad, and the bank tells whether the server has taken the bet.</summary>
    private async Task<bool> Launch(int rockets)
    {
        try
        {
            await Frame.Router.popUps.WithLoader(() => game.LaunchRocket(rockets), LOADER_GRACE_SECONDS);
            // The local bank is reduced after the server's answer, so a failed launch takes
            // nothing from it here.
            Player.ReduceVirtualCurrency(new Dictionary<string, long> { [Currencies.ROCKETS] = rockets });
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"A rocket didn't start: {failure.Message}");
            Canvas.popUps.Open(FAILED_POPUP_ID).Forget("Opening the note about a failed launch");
            await Player.LoadVirtualCurrencies();
            // Set directly, because this visit's own ShowRockets does nothing while isPlaying is
            // true.
            Canvas.ShowRockets(Rockets);
            return false;
        }
    }

    private async Task Fly(int rockets)
    {
        manager.BeginRound();
        (keeping, telling) = (Task.CompletedTask, Task.FromResult<List<PrizeBundle>>([]));
        // Not awaited, so the game is ticked from the first frame on, while the rocket is still
        // leaving the pad.
        Canvas.Launch(rockets).Forget("Launching a rocket");
        while (game.IsFlying)
        {
            await Frame.Clock.NextFrame(Canvas.UntilDestroyed);
            // The tick that ends a flight without a cashout is not shown, so the canvas keeps the
            // last value before the burst and can present it as the missed prize. After a cashout
            // even the final tick counts.
            if (game.Tick() && game.Prizes.Count > 0 && (game.IsFlying || game.IsCashout))
                Canvas.UpdatePrizes(game.SecondsFromLaunch, game.Worth, game.Altitude, game.IsCashout);
        }

        // Started without waiting, so the server can answer while the burst and the result are on
        // screen.
        telling = Tell();
        manager.Send("rocket_minigame_end", game.Points);
        // A cashout just before the end may still be sailing down; the burst waits until the prize
        // has landed.
        await keeping;
        await Canvas.Explode(game.IsCashout, rockets, game.BetBonus);
        await Canvas.WaitForReset();
        manager.Send("confirm_result_clicked");
        Canvas.ShowRockets(Rockets);
        ShowContent();
        await Canvas.Reset(game.CashoutPrizes);
        await GrantPoints();
        manager.EndRound();
        // Comes last, since the flight may have left fewer rockets than the next one would cost.
        CheckBet();
    }

    private void Cashout()
    {
        if (!game.Cashout())
            return;

        // Stored instead of awaited, because the rocket flies on after a cashout and Fly must keep
        // ticking.
        keeping = Canvas.Keep(game.CashoutPrizes, game.CashoutAltitude);
        manager.Send("cashout_clicked");
    }

    /// <summary>
    /// Reports the end of the flight to the server. After a failure this is repeated before the next launch, or at the end of the visit.
    /// </summary>
    private async Task<List<PrizeBundle>> Tell()
    {
        try
        {
            return await game.TellEnd();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"Reporting the end of a flight failed: {failure.Message}");
            // With an empty list the round goes on, and GrantPoints still adds the points to the
            // bar, though without prize items. A cancellation is passed on.
            return [];
        }
    }

    /// <summary>The basket holds the prizes of all flights, and those of the bar.</summary>
    private void ShowContent()
    {
        // Built anew from the running totals, so repeated calls replace the content instead of
        // adding to it.
        var content = new PrizeDictionary(setValue: true, includeGiftPrizes: false);
        content.Add(game.TotalCashoutsPrizes.ToDictionary(prize => prize.Key, prize => (object?)prize.Value));
        content.Add(PrizeManager.CreatePrizesDictionary(barPrizes, Player.GetLevel(), setValue: true, includeGiftPrizes: false));
        Canvas.prizeGranter.ShowContent(content.Entries);
    }

    private async Task GrantPoints()
    {
        if (game.Points == 0)
            return;

        Popups popUps = Frame.Router.popUps;
        List<PrizeBundle> bundles = await popUps.WithLoader(telling, LOADER_GRACE_SECONDS);
        string? table = rocket.GaeBase.VCMultipliersId;
        List<CatalogItem> prizes = await bar!.GrantGaeForBank(
            renewBar: true, game.Points, prizeItems: bundles.ConvertAll(Frame.Catalog.NewCatalogItemFromBundle));
        // Points can fill the bar further without reaching a prize.
        if (prizes.Count == 0)
            return;

        // The prizes are kept before the popup opens, so that they aren't lost if it fails.
        barPrizes.Add(prizes, table, bet: 1);
        Dictionary<string, long> amounts = PrizeManager.CountCurrencies(prizes, Player.GetLevel(), table);
        ShowContent();
        manager.ReportBarPrizes(amounts);
        // The amounts fly into the basket after this has finished, so the player sees the prizes
        // first.
        await Frame.Bars.Show(PrizeManager.CreatePrizesDictionary(prizes, Player.GetLevel(), table, setValue: true, includeGiftPrizes: true));
        await Canvas.Keep(amounts);
    }
}
