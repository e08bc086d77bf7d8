using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Lets events grant what they give for a treasure, one after the other, once the character has arrived. The board waits for the last one.
/// </summary>
public sealed class GamePlayRewardsSequenceManager : IDisposable
{
    private readonly CollectableManager collectableManager;
    private readonly GameHost host;
    private IReadOnlyList<ICollectableRewardGranter> collectableRewardGranters = [];
    private IGamePlayManager? gamePlayManager;

    /// <summary>The treasure that was found, while the character is on its way there.</summary>
    private (string CollectableId, Task<ProcessTurnResult>? ProcessTurnTask)? found;

    public GamePlayRewardsSequenceManager(CollectableManager collectableManager, GameHost host)
    {
        this.collectableManager = collectableManager;
        this.host = host;
        collectableManager.OnCollectableGranted += OnGrantCollectable;
    }

    public event Action? OnGaeEventsFlowStarted, OnGaeEventsFlowFinished;

    /// <summary>Raised before the first event grants something, with the treasure's id.</summary>
    public event Action<string>? OnGaeEventsFlowStartedWithId;

    public void SetGranters(IEnumerable<ICollectableRewardGranter> granters) => collectableRewardGranters = Orders.TreasureRewards.Sort(granters);

    public void OnSceneLoaded(IGamePlayManager board)
    {
        gamePlayManager?.OnFinishMoving -= OnFinishMoving;
        gamePlayManager = board;
        gamePlayManager.OnFinishMoving += OnFinishMoving;
    }

    public void Dispose()
    {
        collectableManager.OnCollectableGranted -= OnGrantCollectable;
        gamePlayManager?.OnFinishMoving -= OnFinishMoving;
    }

    private void OnGrantCollectable(string collectableId, Task<ProcessTurnResult>? processTurnTask) =>
        found = (collectableId, processTurnTask);

    private void OnFinishMoving(string collectableId)
    {
        if (found is not { } treasure)
            return;

        found = null;
        OnGaeEventsFlowStartedWithId.Raise(treasure.CollectableId);
        GrantRewards(granter => granter.GrantCollectableReward(treasure.CollectableId, treasure.ProcessTurnTask))
            .Forget("Granting the rewards of a treasure");
    }

    private async Task GrantRewards(Func<ICollectableRewardGranter, Task> grant)
    {
        try
        {
            OnGaeEventsFlowStarted.Raise();
            foreach (ICollectableRewardGranter granter in collectableRewardGranters)
                await GrantReward(granter, grant);
        }
        finally
        {
            // Raised after a failure too, because the board waits for it.
            OnGaeEventsFlowFinished.Raise();
        }
    }

    private async Task GrantReward(ICollectableRewardGranter granter, Func<ICollectableRewardGranter, Task> grant)
    {
        try
        {
            await grant(granter);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"{granter.GetType().Name} failed to grant its reward", failure);
        }
    }
}
