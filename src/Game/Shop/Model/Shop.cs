using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.Tolvik;

/// <summary>The items for sale, and the steps of a purchase. Each step raises an event; listeners grant the prizes and update the views.</summary>
public sealed partial class Shop : IDisposable
{
    private const string SHOP_PRICE_MULTIPLIER = "shop_coins_price_multiplier";
    private const string PROMOTION_PRICE_MULTIPLIER = "promotion_coins_price_multiplier";
    public const string VC_PAYMENT_METHOD = "VC";

    private readonly Client client;
    private readonly Player player;
    private readonly string version, storeVerion, playFabId;
    private readonly VCMultipliersData vcMultipliersData;
    private readonly IAppStore appStore;
    private readonly ShopItems shopItems;

    private long playerShopCoinsPriceMultiplier, playerPromotionCoinsPriceMultiplier;
    private Task? initTask, updateTask;

    public Shop(
        Client client, Player player, string version, string storeVerion, VCMultipliersData vcMultipliersData, IAppStore appStore,
        GameHost host)
    {
        (this.client, this.player, this.appStore) = (client, player, appStore);
        (this.version, this.storeVerion, this.vcMultipliersData) = (version, storeVerion, vcMultipliersData);
        shopItems = new ShopItems(host);
        playFabId = player.GetPlayFabId();
    }

    /// <summary>Raised when a purchase has to wait until the items are loaded.</summary>
    public event Action? OnInitialization;
    public event Action<ShopItem>? OnNotEnoughCurrency, OnEndTime;

    /// <summary>Raised when an item that rested after a purchase can be bought again.</summary>
    public event Action<ShopItem>? OnCooldownEnded
    {
        add => shopItems.OnCooldownEnded += value;
        remove => shopItems.OnCooldownEnded -= value;
    }

    /// <summary>Raised when an item is paid, with the payment method.</summary>
    public event Action<ShopItem, string>? OnStoreOriginationSuccess;

    /// <summary>Raised when the server has granted an item, with the transaction id (null unless paid with money) and the payment method.</summary>
    public event Action<ShopItem, string?, string>? OnShopItemGranted;

    /// <summary>The last step of a purchase, with one event for each kind of item.</summary>
    public event Action<ShopItem, string?, string>? OnItemSuccessfullyPurchase, OnPackItemSuccessfullyPurchase, OnOutOfEnergySuccessfullyPurchase;

    /// <summary>Raised with the error message and the payment method.</summary>
    public event Action<ShopItem, string, string>? OnFailedPurchase;

    public async Task Initialize(Catalog catalog)
    {
        shopItems.OnEndTime += HandleShopItemEndTime;
        await (initTask = UpdateShop(catalog));
    }

    /// <summary>Loads all items the first time, and only changes after that.</summary>
    public Task UpdateShop(Catalog catalog) => updateTask = Update(catalog);

    /// <summary>Completes when no load of items is running.</summary>
    public async Task AwaitPendingShopWork()
    {
        Task[] pending = [.. new[] { initTask, updateTask }.OfType<Task>().Where(task => !task.IsCompleted)];
        if (pending.Length == 0)
            return;

        OnInitialization.Raise();
        await Task.WhenAll(pending);
    }

    /// <summary>Buys an item. Returns null when it isn't for sale or the player can't afford it; throws when the server refuses.</summary>
    /// <param name="virtualCurrency">The player's balances.</param>
    public async Task<SoldItem?> Buy(string itemId, IReadOnlyDictionary<string, long> virtualCurrency)
    {
        await AwaitPendingShopWork();
        if (FindShopItem(itemId) is not { } item || item.StoreType == PromotionTypeDescription.SALE)
            return null;
        if (item.IsAd || item.IsTask)
            return await HandlePayWithVC(item);

        (string code, long amount) = item.VirtualCurrencyPrices.First();
        if (code == Currencies.REAL_MONEY)
            return await HandlePayWithMoney(item);
        if (client.IsOnItsWay(item.ID) || (virtualCurrency.TryGetValue(code, out long balance) && balance >= amount))
            return await HandlePayWithVC(item);

        OnNotEnoughCurrency?.Invoke(item);
        return null;
    }

    /// <summary>
    /// Has the server grant a paid purchase; it does so once for each receipt. The receipt stays open until the server has answered.
    /// </summary>
    public async Task<StoreGrantResponse> Redeem(StoreReceipt receipt)
    {
        StoreGrantResponse response = await client.GrantStorePurchase(receipt.ProductId, receipt.TransactionId, receipt.IsFromWebShop);
        appStore.Close(receipt);
        return response;
    }

    public async Task<SoldItem> HandlePayWithVC(ShopItem iapItem)
    {
        try
        {
            await iapItem.PurchaseWithVC(client, playFabId);
            OnStoreOriginationSuccess?.Invoke(iapItem, VC_PAYMENT_METHOD);
        }
        catch (TolvikException failure) when (failure.error == TolvikErrorCode.InsufficientFunds)
        {
            OnFailedPurchase?.Invoke(iapItem, failure.Message, VC_PAYMENT_METHOD);
            throw;
        }

        try
        {
            OnShopItemGranted?.Invoke(iapItem, null, VC_PAYMENT_METHOD);
            OnItemSuccessfullyPurchase?.Invoke(iapItem, null, VC_PAYMENT_METHOD);
        }
        catch (Exception failure)
        {
            OnFailedPurchase?.Invoke(iapItem, failure.Message, VC_PAYMENT_METHOD);
            throw;
        }

        return new SoldItem(iapItem, TransactionId: null, VC_PAYMENT_METHOD);
    }

    /// <summary>Whether the item was paid for with money, but not granted yet. Buying it then costs nothing.</summary>
    public bool IsPaid(ShopItem item) => FindReceipt(item) != null;

    /// <summary>Counts a view of an offer that is shown a limited number of times.</summary>
    public void UpdateItemViews(ShopItem shopItem)
    {
        shopItem.UpdateViews();
        client.UpdateShopItemViews(shopItem.ID, shopItem.CacheVersion).Forget("Counting the views of an offer");
    }

    /// <summary>Updates the remaining times, which otherwise are those of the last load.</summary>
    public void UpdateTimers() => shopItems.UpdateTimers(player.ServerTime);

    public void ResetItemUseCase(string id) => shopItems.ResetItemUseCase(id);

    /// <summary>Drops an item that differs from the server's, so that the next update loads it again.</summary>
    public void Forget(ShopItem item) => shopItems.Forget(item.ID);

    public void HandleShopItemEndTime(ShopItem item) => OnEndTime?.Invoke(item);

    public void Dispose()
    {
        shopItems.OnEndTime -= HandleShopItemEndTime;
        shopItems.Dispose();
    }

    private async Task Update(Catalog catalog)
    {
        int level = player.GetLevel();
        playerShopCoinsPriceMultiplier = vcMultipliersData.GetPriceFactor(SHOP_PRICE_MULTIPLIER, level);
        playerPromotionCoinsPriceMultiplier = vcMultipliersData.GetPriceFactor(PROMOTION_PRICE_MULTIPLIER, level);
        await shopItems.Fetch(
            catalog, player, client, version, storeVerion, playerShopCoinsPriceMultiplier, playerPromotionCoinsPriceMultiplier);
        foreach (ShopItem item in shopItems.items.Where(item => item.IsRealMoney() && appStore.IsSupported))
        {
            StorePrice price = appStore.FindPrice(item.ItemID ?? item.ID, item.VirtualCurrencyPrices[Currencies.REAL_MONEY]);
            item.SetLocalizedPrice(price.Text, price.Amount, price.Currency);
        }

        foreach (ShopItem item in shopItems.items)
            item.SetLocalizedPriceBeforeDiscount(FindPriceBeforeDiscount(item), item.Currency);
    }

    /// <summary>The price of the item that this one discounts. Empty when that isn't for sale now, or doesn't cost more.</summary>
    private string FindPriceBeforeDiscount(ShopItem item)
    {
        string code = item.VirtualCurrency;
        ShopItem? usual = FindShopItem(item.ItemIDBeforeDiscount ?? "");
        if (item.IsFree() && usual?.IsRealMoney() == true)
            return usual.LocalizedRealMoneyPriceString ?? "";
        if (usual == null || usual.VirtualCurrency != code || code.Length == 0
            || usual.VirtualCurrencyPrices[code] <= item.VirtualCurrencyPrices[code])
            return "";

        return usual.IsRealMoney()
            ? usual.LocalizedRealMoneyPriceString ?? "" : usual.VirtualCurrencyPrices[code].ToString(CultureInfo.InvariantCulture);
    }

    private StoreReceipt? FindReceipt(ShopItem item) => appStore.OpenReceipts.FirstOrDefault(open => open.ProductId == (item.ItemID ?? item.ID));

    private async Task<SoldItem> HandlePayWithMoney(ShopItem item)
    {
        StoreReceipt receipt;
        try
        {
            // An open receipt for this product is used instead of a second payment.
            string product = item.ItemID ?? item.ID;
            receipt = FindReceipt(item)
                ?? await appStore.Pay(product, appStore.FindPrice(product, item.VirtualCurrencyPrices[Currencies.REAL_MONEY]));
            StoreGrantResponse granted = await Redeem(receipt);
            item.Grant(granted);

            // Only this purchase has brought the backup.
            if (granted.is_backup)
                Forget(item);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            OnFailedPurchase?.Invoke(item, failure.Message, PaymentMethods.APP_STORE);
            throw;
        }

        string transactionId = receipt.TransactionId, method = receipt.IsFromWebShop ? PaymentMethods.WEB_SHOP : PaymentMethods.APP_STORE;
        OnStoreOriginationSuccess?.Invoke(item, method);
        OnShopItemGranted?.Invoke(item, transactionId, method);
        Action<ShopItem, string?, string>? bought = item switch
        {
            { StoreType: PromotionTypeDescription.OUT_OF_ENERGY } => OnOutOfEnergySuccessfullyPurchase,
            { StoreType: PromotionTypeDescription.PACK } and not MultiOfferItem => OnPackItemSuccessfullyPurchase,
            _ => OnItemSuccessfullyPurchase,
        };
        bought?.Invoke(item, transactionId, method);
        return new SoldItem(item, transactionId, method);
    }
}
