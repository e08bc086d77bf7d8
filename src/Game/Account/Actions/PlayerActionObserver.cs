namespace Kestrane.Tolvik;

/// <summary>
/// Passes the player's actions on to the missions that count them. Features report their actions; changes of the bank are reported automatically. A
/// filter can limit the kinds of action.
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

    /// <summary>Raised for actions that the filter holds back.</summary>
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
            // A mission that fails to count must not break the turn or purchase that it counts.
            host.Report($"Counting {action.Type}", failure);
        }
    }

    /// <summary>Sets the filter: only these kinds are passed on.</summary>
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
