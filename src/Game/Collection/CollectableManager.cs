using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Gives the player the treasures that pillars hold.</summary>
public sealed class CollectableManager
{
    private readonly Player player;
    private readonly PlayerActionObserver playerActionObserver;

    public CollectableManager(Player player, PlayerActionObserver playerActionObserver)
    {
        this.player = player;
        this.playerActionObserver = playerActionObserver;
    }

    /// <summary>A turn was won: the treasure's id, and the turn's call, which may still be on its way.</summary>
    public event Action<string, Task<ProcessTurnResult>?>? OnCollectableGranted;

    /// <summary>Amounts by currency code that have just come into the bank.</summary>
    public event Action<IReadOnlyDictionary<string, long>>? OnCollected;

    /// <summary>The reel has stopped on it: tells the features that may have something to give for it.</summary>
    public void ProcessCollectable(Collectable collectable, Task<ProcessTurnResult>? processTurnTask) =>
        OnCollectableGranted?.Invoke(collectable.Id, processTurnTask);

    /// <summary>The character has almost reached it: pays it out.</summary>
    public void FoundCollectable(Collectable collectable, int bet)
    {
        var won = new Dictionary<string, long>();
        foreach ((string code, long amount) in collectable.GetVcs(player.GetLevelForMultiplier()))
            won[code] = Amounts.Times(amount, bet);

        if (won.Remove(Player.SHIELDS))
        {
            (long granted, long converted) = ComputeConvertedSteps(collectable, bet);
            won[Player.SHIELDS] = granted;
            won[Player.STEPS] = won.GetValueOrDefault(Player.STEPS) + converted;
        }

        player.AddVirtualCurrency(won);
        OnCollected?.Invoke(won);
        if (won.TryGetValue(Player.COINS, out long coins))
            playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.WIN_COINS, coins));
    }

    /// <summary>Shields that find no more room in the holder become steps.</summary>
    public (long Granted, long Converted) ComputeConvertedSteps(Collectable collectable, int bet) =>
        collectable.VirtualCurrency.TryGetValue(Player.SHIELDS, out long shields)
            ? Shields.Split(player.GetShields(), Amounts.Times(shields, bet))
            : (0, 0);
}
