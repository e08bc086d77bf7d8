namespace Kestrane.Tolvik;

/// <summary>The item's price, and the purchase.</summary>
public partial class ShopItem
{
    private const char RIGHT_TO_LEFT = '\u200F', LEFT_TO_RIGHT = '\u200E';

    private bool isBackupGranted;

    /// <summary>The price as the platform's store formats it. Null for items that cost no money.</summary>
    public string? LocalizedRealMoneyPriceString { get; private set; }
    public decimal LocalizedRealMoneyPrice { get; private set; }
    public string? LocalizedPriceBeforeDiscount { get; private set; }
    public string? Currency { get; private set; }
    public long PriceBeforeConversion { get; private set; }

    public bool IsRealMoney() => VirtualCurrencyPrices.GetValueOrDefault(Currencies.REAL_MONEY) > 0;

    public bool IsFree() => !IsRealMoney() && !IsAd && !IsTask && VirtualCurrencyPrices.Count > 0 && VirtualCurrencyPrices.First().Value == 0;

    /// <summary>Multiplies the server's original price, so that repeated calls don't add up.</summary>
    public void ApplyMultiplier(string currency, long multiplier) =>
        VirtualCurrencyPrices[currency] = multiplier * Entry.VirtualCurrencyPrices[currency];

    public void SetLocalizedPrice(string text, decimal price, string currencyCode)
    {
        PriceBeforeConversion = VirtualCurrencyPrices.GetValueOrDefault(Currencies.REAL_MONEY);
        (LocalizedRealMoneyPriceString, LocalizedRealMoneyPrice, Currency) = (WithoutMarks(text), price, currencyCode);
    }

    public void SetLocalizedPriceBeforeDiscount(string price, string? currencyCode)
    {
        LocalizedPriceBeforeDiscount = WithoutMarks(price);
        Currency = currencyCode;
    }

    /// <summary>Buys with anything but money: game currency, a watched advert, a done task, or nothing.</summary>
    public async Task PurchaseWithVC(Client client, string playFabId)
    {
        await client.PurchaseWithVC(ID, playFabId, StartTime, CacheVersion);
        CountGrant();
    }

    /// <summary>Notes that the server has granted a purchase that was paid with money.</summary>
    public void Grant(StoreGrantResponse? response)
    {
        LoyaltyReward = response?.loyalty_reward is { } reward && !reward.IsEmpty() ? reward : null;
        isBackupGranted = response?.is_backup == true;
        CountGrant();
    }

    private void CountGrant()
    {
        IncreaseUseCase();
        OnGranted.Raise();
    }

    private static string WithoutMarks(string text) =>
        string.Concat(text.Where(letter => !char.IsControl(letter) && letter is not (RIGHT_TO_LEFT or LEFT_TO_RIGHT)));
}
