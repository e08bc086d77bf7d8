using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The books of the main board. The bet is taken when a turn begins, and holds for all of it; the server hears of the turn while
/// the reel spins; what was won is paid when it has stopped. The board decides what happens, this one what it costs and brings.
/// </summary>
public sealed class TurnManager : ITurnManager
{
    private readonly Client client;
    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly BucketManager bucketManager;
    private readonly PlayerActionObserver playerActionObserver;
    private readonly string pillarBucketId;

    /// <summary>The call of a turn that was won.</summary>
    private Task<ProcessTurnResult>? savedTurnTask;

    public TurnManager(
        Client client, Player player, Tolvik.Game game, BucketManager bucketManager, PlayerActionObserver playerActionObserver,
        string pillarBucketId)
    {
        this.client = client;
        this.player = player;
        this.game = game;
        this.bucketManager = bucketManager;
        this.playerActionObserver = playerActionObserver;
        this.pillarBucketId = pillarBucketId;
    }

    /// <summary>The bet of the turn that runs, or of the last one.</summary>
    public int Bet { get; private set; }
    public BetType BetType { get; private set; }

    /// <summary>What one coin of a bridge is worth now, at a bet of 1.</summary>
    public int CoinValue => game.GetCoinLevelValue(player.GetLevelForMultiplier());

    /// <summary>What the next pillar holds.</summary>
    public IBucketItem GetNextPillarItem() => bucketManager.GetNextItem();

    /// <summary>What a pillar holds when it has nothing better.</summary>
    public Collectable GetDefaultItem() => bucketManager.GetDefaultBucketItem();

    /// <summary>Whether the server has taken that treasure back; asked once, when its pillar was hit.</summary>
    public bool ItemWasOverride(string collectableId) => bucketManager.HasOverride(collectableId);

    /// <summary>Tells the server of a turn. Ends when it has answered; only a lost turn passes on a failure.</summary>
    /// <param name="amount">Coins of the gap.</param>
    /// <param name="collectableToGrant">What the pillar holds; nothing when the bridge has failed.</param>
    public async Task StartProcessTurn(int amount, Collectable? collectableToGrant)
    {
        savedTurnTask = null;
        if (collectableToGrant == null)
        {
            await ProcessTurn(0, null, 0, null);
            return;
        }

        savedTurnTask = ProcessTurn(amount, collectableToGrant.Id, 1, Player.COINS);
        await ((Task)savedTurnTask).ConfigureAwait(
            ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
    }

    private async Task<ProcessTurnResult> ProcessTurn(int amount, string? collectableId, int collectableAmount, string? vcId)
    {
        // Outcomes that are on their way would otherwise not fit to the one that this turn adds.
        await bucketManager.WaitForReset();

        ProcessTurnResult result = await client.ProcessTurn(
            [new() { ["itemId"] = collectableId, ["amount"] = collectableAmount }], vcId, amount, Bet, player.GetPlayFabId(),
            Catalog.VERSION, pillarBucketId, player.IsInValidatedTutorial, player.GetSteps());

        playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.BET, Bet));
        bucketManager.SetNextItem(result.next_items ?? []);
        bucketManager.SetOverrides(result.overrides);
        return result;
    }
}
