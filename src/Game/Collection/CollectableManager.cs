using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Gives the player the treasures that pillars hold.</summary>
public sealed class CollectableManager
{
    private static readonly string[] balances = [Currencies.STEPS, Currencies.LITE_STEPS, Currencies.COINS, Currencies.GEMS, Currencies.STARS];

    private readonly Player player;
    private readonly PlayerActionObserver playerActionObserver;
    private Router router = null!;

    public CollectableManager(Player player, PlayerActionObserver playerActionObserver)
    {
        this.player = player;
        this.playerActionObserver = playerActionObserver;
    }

    /// <summary>The player has won a turn. With the collectable's id and the turn's call, which may still be running.</summary>
    public event Action<string, Task<ProcessTurnResult>?>? OnCollectableGranted;

    public void OnSceneLoaded(Router router) => this.router = router;

    /// <summary>The reel has stopped at a collectable: informs the features that may grant something for it.</summary>
    public void ProcessCollectable(Collectable collectable, Task<ProcessTurnResult>? processTurnTask)
    {
        if (collectable.Type == CollectableType.PackBundle)
            collectable.Grant();
        OnCollectableGranted.Raise(collectable.Id, processTurnTask);
    }

    /// <summary>
    /// Pays a collectable when the character has almost reached it. Returns the amount; 0 for shields and cards, which are shown in other ways.
    /// </summary>
    /// <param name="countedBet">
    /// The part of the bet that the server has accepted, and that counts towards missions; 0 if the server doesn't know of the turn.
    /// </param>
    public long FoundCollectable(Collectable collectable, int bet, int countedBet)
    {
        if (collectable.Type != CollectableType.PackBundle)
            return 0;

        Dictionary<string, long> won = collectable.GetVcs(player.GetLevelForMultiplier(), bet);
        if (won.ContainsKey(Currencies.SHIELDS))
        {
            (won[Currencies.SHIELDS], long converted) = ComputeConvertedSteps(collectable, bet);
            won[Currencies.STEPS] = won.GetValueOrDefault(Currencies.STEPS) + converted;
        }

        player.AddVirtualCurrency(won);

        // A treasure may hold steps for either mode. The counter shows only those that the player can use now.
        won.Remove(player.IsInLiteMode ? Currencies.STEPS : Currencies.LITE_STEPS);
        foreach ((string code, long amount) in won)
            Show(code, amount);

        if (countedBet > 0 && collectable.GetVcs(player.GetLevelForMultiplier(), countedBet).TryGetValue(Currencies.COINS, out long coins))
            playerActionObserver.DispatchAction(new PlayerActionData(PlayerActionType.WIN_COINS, coins));

        return won.ContainsKey(Currencies.SHIELDS) ? 0 : won.Values.Sum();
    }

    /// <summary>
    /// Determines how many shields or cards the player gets, and how many steps for the rest: for shields that don't fit, or for the rest of
    /// the bet if the collectable is a card.
    /// </summary>
    public (long Granted, long Converted) ComputeConvertedSteps(Collectable collectable, int bet) =>
        collectable.Type != CollectableType.PackBundle ? (1, bet - 1)
        : collectable.GetVcs(player.GetLevelForMultiplier(), bet).TryGetValue(Currencies.SHIELDS, out long shields)
            ? Rules.Shields.Split(player.GetShields(), shields)
            : (0, 0);

    /// <summary>Shows the prize flying to its counter. Events show their own currencies.</summary>
    private void Show(string code, long amount)
    {
        if (code == Currencies.SHIELDS)
            ShowShields(amount);
        else if (amount > 0 && balances.Contains(code))
            router.prizeGranter.FindGrantablePrize(code)!.Bring(amount, router.FindPlayer());
    }

    private void ShowShields(long amount)
    {
        Vector3 start = router.prizeGranter.Rect.FromWindow(router.FindPlayer().WindowPoint);
        Ombrix.Shields holder = router.topPanel.shields;
        for (long i = 0; i < amount; i++)
        {
            Transform place = holder.GetPositionOfShield(holder.shieldIndex + 1);
            Task flight = router.prizeGranter.prizeUi.PlayPrizeEffect(PrizeGranterLayout.SHIELDS, counter: null, 1, 1, [start], place);
            holder.AnimateShield(isActive: true, flight);
        }
    }
}
