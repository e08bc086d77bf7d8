using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Every purchase runs through <see cref="Buy"/>, and ends with <see cref="OnPurchaseEnded"/>.</summary>
public sealed partial class ShopManager
{
    private const string CONFIRMATION_ITEM_POPUP = "confirmationItemPopUp", CONFIRMATION_GIFT_POPUP = "confirmationGiftPopup";
    private const string PICTURES = "dynamicImages", GIFT_QUESTION = "THIS IS THE GIFT YOU CHOSE?";
    internal const string GIFT = "Gift";

    private readonly Dictionary<string, Purchase> purchasesInProgress = [];

    /// <summary>Raised after every attempt to buy, whatever its result, when the store takes presses again.</summary>
    public event Action<ShopItem, PurchaseEnd>? OnPurchaseEnded;

    /// <summary>Raised when the server has granted the item, before the player sees its prizes.</summary>
    public event Action<SoldItem>? OnShopItemGranted;

    /// <summary>Raised with the currency and the missing amount.</summary>
    public event Action<string, long>? OnInsufficientFunds;

    public string? LastTransactionId { get; private set; }

    /// <summary>
    /// Buys an item and grants its prizes. Completes when the player has them, or when the purchase has failed. A second call for the same
    /// item joins the running purchase.
    /// </summary>
    /// <param name="isConfirmed">False asks the player for confirmation if the price is in gems.</param>
    public Task<PurchaseEnd> Buy(string itemId, PrizeSource source = PrizeSource.Promotion, bool isConfirmed = true)
    {
        if (purchasesInProgress.TryGetValue(itemId, out Purchase? running))
            return running.Ending;
        if (GetShop.FindShopItem(itemId) is not { } item)
        {
            // The store stops taking presses as soon as a purchase begins.
            SetInteractable(!uiEventManager.IsBlocked);
            return Task.FromResult(PurchaseEnd.Refused);
        }

        var purchase = new Purchase(item);
        purchasesInProgress.Add(itemId, purchase);
        return purchase.Ending = Run(purchase, source, isConfirmed);
    }

    public bool IsIdle => purchasesInProgress.Count == 0;

    /// <summary>Completes when the running purchase of this item ends, or at once if there is none.</summary>
    public Task WaitForPurchase(string itemId) => purchasesInProgress.GetValueOrDefault(itemId)?.Ending ?? Task.CompletedTask;

    /// <summary>
    /// Calls back after the popup that tells the player about the missing currency, unless the player leaves for the board from there.
    /// False when there is no such popup for this currency.
    /// </summary>
    public bool GoOnAfterShortage(string currency, Action goOn)
    {
        if (!OutOf.TryGetValue(currency, out EventType moment))
            return false;

        router.popUps.ContinueWithAfterEvent(moment, () =>
        {
            if (!islands.IsLeavingForBoard)
                goOn();
        });
        return true;
    }

    /// <summary>Whether the item is paid for, or may be, and the player still waits for the goods.</summary>
    public bool IsOnItsWay(ShopItem item) => client.IsOnItsWay(item.ID) || GetShop.IsPaid(item);

    private async Task<PurchaseEnd> Run(Purchase purchase, PrizeSource source, bool isConfirmed)
    {
        ShopItem item = purchase.Item;
        isRefreshStoreOn = false;
        try
        {
            // The event to which the goods belong may have ended since the item was shown.
            if (!CanBeOffered(item))
                purchase.Problem = $"{item.ID} has no prize that the player can get";
            else if (!isConfirmed && CanPay(item) && !await Confirm(item))
                purchase.End = PurchaseEnd.Cancelled;
            else if (item.IsAd && !await WatchAd(item, source))
                purchase.End = PurchaseEnd.NotWatched;
            else
                await Pay(purchase);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            await Recover(purchase, failure);
        }
        finally
        {
            purchasesInProgress.Remove(item.ID);
            isRefreshStoreOn = IsIdle;
            SetInteractable(!uiEventManager.IsBlocked);
            OnPurchaseEnded?.Invoke(item, purchase.End);
        }

        if (purchase is { Problem: not null, End: not PurchaseEnd.Bought })
            Reports.Send(
                "purchased_failed", item, ("error_text", purchase.Problem),
                ("payment_method", item.IsRealMoney() ? PaymentMethods.APP_STORE : Shop.VC_PAYMENT_METHOD));
        if (purchase.End == PurchaseEnd.TooPoor)
            TellMissing(item);
        else if (purchase.End == PurchaseEnd.Refused && !IsOnItsWay(item))
            storePage?.Tell(item.ID, Shortages.FAILED);
        if (purchase.End != PurchaseEnd.Cancelled)
            UpdateStoreItems(updateBadge: tab.badge?.IsShown == true).Forget("Updating the store after a purchase");
        return purchase.End;
    }

    private async Task Pay(Purchase purchase)
    {
        // If the bank is read after the server has taken the payment, it already contains the prizes.
        Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
        bool isSecondTry = IsOnItsWay(purchase.Item);
        Task<SoldItem?> buying = GetShop.Buy(purchase.Item.ID, player.virtualCurrency);

        // Real-money payments open the platform's own window, so the game shows no loader.
        SoldItem? sold = await (purchase.Item.IsRealMoney() ? buying : router.popUps.WithLoader(buying));

        // If the game has restarted meanwhile, the bank that it loaded already contains the prizes.
        router.UntilDestroyed.ThrowIfCancellationRequested();
        if (sold == null)
            return;

        purchase.End = PurchaseEnd.Bought;
        if (isSecondTry)
            await HoldBack(sold.Item);
        await ItemPurchased(sold);
        await prizeManager.CheckBank(bankWhenPaid);
    }

    private Task HoldBack(ShopItem item)
    {
        Dictionary<string, long> gained = GetBundlePrize(GetActiveBundle(item), item.VCMultipliersID, player.GetLevel());
        (string code, long price) = item.VirtualCurrencyPrices.First();
        if (!item.IsTask && price != 0 && code != Currencies.REAL_MONEY)
            gained[code] = gained.GetValueOrDefault(code) - price;
        return prizeManager.HoldBack(gained);
    }

    /// <summary>After a failed purchase the game's data may differ from the server's, so the bank and the item are read again.</summary>
    private async Task Recover(Purchase purchase, Exception failure)
    {
        ShopItem item = purchase.Item;
        if (failure is TolvikException { error: TolvikErrorCode.InsufficientFunds })
            purchase.End = PurchaseEnd.TooPoor;
        else if (failure is PaymentException { IsByPlayer: true })
            purchase.End = PurchaseEnd.Cancelled;
        purchase.Problem = failure.Message;
        host.Note($"Buying {item.ID} has ended with {purchase.End}: {failure.Message}");
        if (purchase.End == PurchaseEnd.Bought)
            host.Report($"ItemPurchased EXCEPTION for {item.ID}", failure);

        // Whoever cancels may press the price again at once.
        if (purchase.End != PurchaseEnd.Cancelled)
            GetShop.Forget(item);
        try
        {
            await router.TakeOverBalances(player);
        }
        catch (Exception another) when (another is not OperationCanceledException)
        {
            host.Report("Reading the bank after a purchase", another);
        }
    }

    private async Task<bool> WatchAd(ShopItem item, PrizeSource source)
    {
        if (AdsManager == null)
            return false;

        Dictionary<string, long> prizes = GetBundlePrize(item.GetActiveBundle(catalog), item.VCMultipliersID, player.GetLevel());
        return await AdsManager.WatchAd(source, item.ID, Json.Write(prizes));
    }

    private bool CanPay(ShopItem item) =>
        item is { IsAd: false, IsTask: false, VirtualCurrency: Currencies.GEMS }
        && item.VirtualCurrencyPrices[Currencies.GEMS] is > 0 and var price && player.GetGems() >= price;

    /// <summary>Only prices in gems are confirmed, because gems are rare and a wrong press would be costly.</summary>
    private Task<bool> Confirm(ShopItem item) => Confirm(item, CONFIRMATION_ITEM_POPUP, header: "", FindPictures(item));

    /// <summary>Asks for confirmation before the player spends currency that was saved for long. A gift is shown in the popup.</summary>
    public Task<bool> ConfirmGift(ShopItem item)
    {
        var gift = GetActiveBundle(item)?.ResolvePrizes("", player.GetLevel(), 1).GetValueOrDefault(GIFT) as IReadOnlyDictionary<string, object?>;
        return Confirm(
            item, CONFIRMATION_GIFT_POPUP, gift == null ? "" : GIFT_QUESTION,
            gift?.GetValueOrDefault(PICTURES) as List<Dictionary<string, object?>> ?? FindPictures(item));
    }

    /// <summary>Pictures for the confirmation. An offer's badge picture doesn't show what is bought, so the first prize is shown instead.</summary>
    private List<Dictionary<string, object?>> FindPictures(ShopItem item)
    {
        if (item.DynamicImages.Exists(image => image.GetValueOrDefault("id") is not "badge"))
            return item.DynamicImages;

        return PicturePlaces.OfFirstPrize(GetActiveBundle(item)?.ResolvePrizes("", player.GetLevel(), 1), "goods") is { } picture ? [picture] : [];
    }

    private async Task<bool> Confirm(ShopItem item, string popupId, string header, List<Dictionary<string, object?>> images)
    {
        if (await router.popUps.FindAsync(popupId) is not ConfirmationItemPopUp popup)
            return true;

        bool isConfirmed = false;
        (string currency, long price) = item.VirtualCurrencyPrices.First();
        await popup.Render(price, isInTutorial: false, header, images);
        popup.ShowCurrency(currency, catalog.GetCurrencyDynamicImages(currency));

        // A header is set only for gifts, which the pictures show already.
        CatalogItem? bundle = GetActiveBundle(item);
        if (header.Length == 0 && bundle != null)
            await popup.ShowPrizes(catalog.ResolvePrizesWithGift(bundle, item.VCMultipliersID, player.GetLevel()));
        popup.WhileOpen(popup.OnConfirmed, () =>
        {
            isConfirmed = true;
            popup.Close();
        });

        // The event to which the goods belong may end meanwhile. The player would then get something else.
        Task answered = router.popUps.OpenAndBlockUntilDeactivated(popup);
        bool isValid = catalog.ValidatePrize(bundle);
        await host.Clock.WaitWhile(() => !answered.IsCompleted && catalog.ValidatePrize(bundle) == isValid, router.UntilDestroyed);
        if (!answered.IsCompleted)
            router.popUps.Close(popup);
        await answered;
        return isConfirmed;
    }

    private void TellGranted(ShopItem item, string? transactionId, string paymentMethod)
    {
        LastTransactionId = transactionId ?? LastTransactionId;
        Reports.SendPurchase(ShopReports.GRANTED, item, transactionId, paymentMethod);
        // The server has granted the item already, so an exception in a handler must not make the purchase fail.
        try
        {
            OnShopItemGranted?.Invoke(new SoldItem(item, transactionId, paymentMethod));
        }
        catch (Exception failure)
        {
            host.Report($"Announcing that {item.ID} was granted", failure);
        }
    }

    private void NoteMissing(ShopItem item)
    {
        if (purchasesInProgress.TryGetValue(item.ID, out Purchase? purchase))
            purchase.End = PurchaseEnd.TooPoor;
    }

    private void TellMissing(ShopItem item)
    {
        string code = item.VirtualCurrency;
        long missing = Math.Max(1, player.FindMissing(code, item.VirtualCurrencyPrices[code]));
        OnInsufficientFunds?.Invoke(code, missing);
        if (!IsLiteMode && OutOf.TryGetValue(code, out EventType outOf))
            OnMoment?.Invoke(new Moment(outOf, new() { [code] = missing }, ClosesPopups: true));
        else
            storePage?.Tell(item.ID, Shortages.Describe(code));
    }

    private sealed class Purchase(ShopItem item)
    {
        public ShopItem Item => item;
        public PurchaseEnd End { get; set; } = PurchaseEnd.Refused;

        public string? Problem { get; set; }
        public Task<PurchaseEnd> Ending { get; set; } = Task.FromResult(PurchaseEnd.Refused);
    }
}
