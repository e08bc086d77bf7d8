using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Keeps the accounts of the main board. The bet is taken when a turn begins, and applies to all of it. The turn is reported while the reel
/// spins, and its prizes are paid when the reel has stopped. The board decides what happens in a turn; this class knows what it costs and brings.
/// </summary>
public sealed partial class TurnManager : ITurnManager, ILiteModeHandler, IDisposable
{
    private readonly Client client;
    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly BucketManager bucketManager;
    private readonly CollectableManager collectableManager;
    private readonly IAutoPlayManager autoPlayManager;
    private readonly RegeneratedEneregyManager energyManager;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly string pillarBucketId, liteModeBucketId;
    private readonly GameHost host;
    private readonly Settlement settlement;

    private Router router = null!;
    private GamePlayManager board = null!;

    /// <summary>A bridge grows because the player holds the button.</summary>
    private bool isHeld;
    private double turnStart;

    public TurnManager(
        Client client, Player player, Tolvik.Game game, BucketManager bucketManager, CollectableManager collectableManager,
        IAutoPlayManager autoPlayManager, RegeneratedEneregyManager energyManager, PlayerActionObserver playerActionObserver,
        string pillarBucketId, string liteModeBucketId, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.game = game;
        this.bucketManager = bucketManager;
        this.collectableManager = collectableManager;
        this.autoPlayManager = autoPlayManager;
        this.energyManager = energyManager;
        this.playerActionObserver = playerActionObserver;
        this.pillarBucketId = pillarBucketId;
        this.liteModeBucketId = liteModeBucketId;
        this.host = host;
        settlement = new Settlement(client, player, bucketManager, host, ShowBooks);
        player.OnStepsChanged.Add(StepsChanged);
        energyManager.OnGrantFailed += SettleSoon;
        player.OnBankUnread += SettleSoon;
    }

    public event Action<ProcessTurnResult>? OnAnswered;

    public List<Func<IEnumerable<(string Key, object? Value)>>> StepDetails { get; } = [];
    public int Bet { get; private set; }
    public BetType BetType { get; private set; }

    /// <summary>A treasure was reported to the server, but the game hasn't paid it out yet. Raids by other players are counted after that.</summary>
    public bool IsPaying { get; private set; }

    public int CoinValue => game.GetCoinLevelValue(player.GetLevelForMultiplier());

    public void SetEvents(LiveopsManager running) => settlement.SetEvents(running);

    public void OnSceneLoaded(Router router, GamePlayManager board)
    {
        this.router = router;
        this.board = board;
        settlement.OnSceneLoaded(router, board);
        router.buildButton.OnButtonClicked += OnButtonDown;
        router.buildButton.OnButtonReleased.Add(OnButtonReleased);
        game.OnBetChange += (_, _) => UpdateTurnAllowed();
        board.OnTurnStarted.Add(TurnStarted);
        board.OnSuccessBabySteps.Add(PayBet);
        board.OnBridgeReady += () => energyManager.EndTurn(isReportedLate: false);
        router.ShowBalances(player);
        UpdateTurnAllowed();
    }

    public void Dispose()
    {
        energyManager.OnGrantFailed -= SettleSoon;
        player.OnBankUnread -= SettleSoon;
        player.OnStepsChanged.Remove(StepsChanged);
    }

    public Task EnterLiteMode() => ChangeBooks();
    public Task ExitLiteMode() => ChangeBooks();

    public IBucketItem GetNextPillarItem() => bucketManager.GetNextItem();
    public Collectable GetDefaultItem() => bucketManager.GetDefaultBucketItem();
    public bool TakeOverride(string collectableId) => bucketManager.TakeOverride(collectableId);

    private void OnButtonDown()
    {
        if (player.GetSteps() < game.bet.value || board.IsTurnInProgress)
            return;

        board.StartBridge(isAutoBet: !autoPlayManager.IsAutoPlayLock(), isBuildPerfect: false, speedMultiplier: 1f);
        isHeld = board.IsTurnInProgress;
    }

    private void OnButtonReleased()
    {
        // Auto-play's bridges go on, whatever the player does with the button.
        if (isHeld)
            board.ReleaseBridge();

        isHeld = false;
    }

    private void TurnStarted()
    {
        (Bet, BetType, IsPaying) = (game.bet.value, game.bet.type, false);
        turnStart = host.Clock.RealTime;
        settlement.BeginTurn();
        energyManager.BeginTurn();
        if (!board.IsBabySteps)
            PayBet();
    }

    private void PayBet()
    {
        long before = player.GetSteps();
        settlement.BeginPayment();

        // The last energy stays: whoever fell too often could neither go on nor get any. It is filled up after the tutorial anyway.
        if (player.IsInTutorial && before < 2 * Bet)
            return;

        router.steps.DecreaseValueInstantly(Bet);
        player.PlaceTurn(Bet).Forget("Taking the bet");

        if (before >= game.maxEnergy && player.GetSteps() < game.maxEnergy && !player.IsInLiteMode)
            router.stepsTimer.StartTimer(game.energyRegenrationTime);
    }

    private void StepsChanged(int change)
    {
        if (!router.Exists())
            return;

        if (!player.IsInLiteMode && player.GetSteps() >= game.maxEnergy)
            router.stepsTimer.StopTimer(hideTimer: true);

        UpdateTurnAllowed();
    }

    /// <summary>Shows the new balances, and renews the target, as its outcome and coins may have changed.</summary>
    private Task ChangeBooks()
    {
        ShowBooks();
        board.RenewTarget();
        return Task.CompletedTask;
    }

    private void ShowBooks()
    {
        router.ShowBalances(player);
        UpdateTurnAllowed();
    }

    private void UpdateTurnAllowed()
    {
        router.buildButton.isTurnAllowed = player.GetSteps() >= game.bet.value;
        if (!player.IsInLiteMode)
            router.buildButton.ShowEnergy(player.GetSteps(), game.maxEnergy);
    }
}
