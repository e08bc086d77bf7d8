using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Delivers purchases that were paid with money but not granted, because the game or its connection ended in between. Delivery waits until
/// the player is on the board with no popup open.
/// </summary>
internal sealed class PaidGoods(
    Client client, ShopManager shop, IAppStore appStore, QuietBoard board, Player player, PlayerActionObserver actions, GameHost host)
    : IFeature, IDisposable
{
    private const float SECONDS_BETWEEN_LOOKS = 1f;

    private Router router = null!;
    private bool isBringing;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        shop.OnPurchaseEnded += PurchaseEnded;
        foreach (StoreReceipt receipt in appStore.OpenReceipts.Where(receipt => client.WasGrantedAtLogin(receipt.TransactionId)).ToArray())
            appStore.Close(receipt);
        Bring();
    }

    public void Dispose() => shop.OnPurchaseEnded -= PurchaseEnded;

    public void OnReturn() => Bring();

    /// <summary>Also looks for paid items after a failure, because the purchase may have been paid before it was cut off.</summary>
    private void PurchaseEnded(ShopItem item, PurchaseEnd end) => Bring();

    private void Bring()
    {
        if (!isBringing && appStore.OpenReceipts.Count > 0)
            BringAll().Forget("Delivering items that were paid for earlier");
    }

    private async Task BringAll()
    {
        isBringing = true;
        try
        {
            foreach (StoreReceipt receipt in appStore.OpenReceipts.ToArray())
            {
                do
                    await host.Clock.Delay(SECONDS_BETWEEN_LOOKS, router.UntilDestroyed);
                while (!board.IsQuiet || !shop.IsIdle);

                // The player may have bought the same product again while this loop waited.
                if (appStore.OpenReceipts.Contains(receipt))
                    await TryToBring(receipt);
            }
        }
        finally
        {
            isBringing = false;
        }
    }

    /// <summary>
    /// Delivers a paid item. A failure, for example because the server doesn't know the item any more, must not hold up the items after it.
    /// </summary>
    private async Task TryToBring(StoreReceipt receipt)
    {
        try
        {
            await Bring(receipt);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Delivering {receipt.ProductId}, which was paid for earlier", failure);
        }
    }

    /// <summary>Delivers a paid item. If it isn't for sale any more, the server grants it, and the game only shows its loyalty points.</summary>
    private async Task Bring(StoreReceipt receipt)
    {
        LoyaltyReward? points = null;
        if (shop.GetShop.FindShopItem(receipt.ProductId) is { } item && item.IsRealMoney())
            await shop.Buy(item.ID);
        else
        {
            points = (await shop.GetShop.Redeem(receipt)).loyalty_reward;

            // Its price isn't known any more, but it counts as a purchase.
            actions.DispatchAction(new PlayerActionData(PlayerActionType.PURCHASE, 1));
            player.OnPurchaseShop(new(Currencies.REAL_MONEY, 0), Currencies.REAL_MONEY);
        }

        // The server may have granted it before, and the game may have read the bank since.
        await router.TakeOverBalances(player);
        if (points != null && shop.GrantLoyalty is { } grant)
            await grant(points, null);
    }
}
