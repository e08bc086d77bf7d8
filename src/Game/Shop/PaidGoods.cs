using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Brings what the player has paid for with money, but never got, because the game or its line ended in between. It comes as soon as
/// she has nothing else before her than the board.
/// </summary>
internal sealed class PaidGoods(ShopManager shop, IAppStore appStore, QuietBoard board, Player player, GameHost host) : IFeature
{
    private const float SECONDS_BETWEEN_LOOKS = 1f;

    private Router router = null!;
    private bool isBringing;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        Bring();
    }

    public void OnReturn() => Bring();

    private void Bring()
    {
        if (!isBringing && appStore.OpenReceipts.Count > 0)
            BringAll().Forget("Bringing what was paid for");
    }

    private async Task BringAll()
    {
        isBringing = true;
        try
        {
            foreach (StoreReceipt receipt in appStore.OpenReceipts.ToArray())
            {
                while (!board.IsQuiet || !shop.IsIdle)
                    await host.Clock.Delay(SECONDS_BETWEEN_LOOKS, router.UntilDestroyed);

                // The player may have pressed its button again meanwhile.
                if (appStore.OpenReceipts.Contains(receipt))
                    await Bring(receipt);
            }
        }
        finally
        {
            isBringing = false;
        }
    }

    /// <summary>What isn't for sale any more comes without a ceremony.</summary>
    private async Task Bring(StoreReceipt receipt)
    {
        if (shop.GetShop.FindShopItem(receipt.ProductId) is { } item && item.IsRealMoney())
        {
            await shop.Buy(item.ID);
            return;
        }

        await shop.GetShop.Redeem(receipt);
        await router.TakeOverBalances(player);
    }
}
