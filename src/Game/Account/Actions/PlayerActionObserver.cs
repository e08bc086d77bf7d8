namespace Kestrane.Tolvik;

/// <summary>
/// Passes on what the player does to the missions that count it. Features report actions; changes of the bank report
/// themselves. A filter can hold back all but some kinds.
/// </summary>
public sealed class PlayerActionObserver : IDisposable
{
    private readonly Player player;
    private readonly GameHost host;
    private HashSet<PlayerActionType> activeActions = [];

    public PlayerActionObserver(Player player, GameHost host)
    {
        this.player = player;
        this.host = host;
        player.OnVcUpdated += DispatchCurrencyChange;
    }

    public event Action<PlayerActionData>? OnPlayerAction;

    /// <summary>What the filter holds back.</summary>
    public event Action<PlayerActionData>? OnInactivePlayerAction;

    public bool IsFilterActive => activeActions.Count > 0;

    public void DispatchAction(PlayerActionData action)
    {
        try
        {
            if (!IsFilterActive || activeActions.Contains(action.Type))
                OnPlayerAction?.Invoke(action);
            else
                OnInactivePlayerAction?.Invoke(action);
        }
        catch (Exception failure)
        {
            // A mission that can't count must not undo the turn or purchase it was told of.
            host.Report($"Counting {action.Type}", failure);
        }
    }

    /// <summary>Lets only these kinds through.</summary>
    public void SetFilter(IEnumerable<PlayerActionType> actions) => activeActions = [.. actions];
    public void ClearFilter() => activeActions = [];

    public void Dispose()
    {
        player.OnVcUpdated -= DispatchCurrencyChange;
        OnPlayerAction = null;
    }

    private void DispatchCurrencyChange(string code, long change) => DispatchAction(
        new PlayerActionData(change > 0 ? PlayerActionType.COLLECT : PlayerActionType.SPEND, Math.Abs(change), VcItem: code));
}
