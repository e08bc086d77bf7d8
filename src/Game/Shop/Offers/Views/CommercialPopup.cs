using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>An offer with its prizes and price. The popup only raises events for presses; the managers do the selling.</summary>
public partial class CommercialPopup : PopUp
{
    private const string FREE_TEXT = "Free";
    private static readonly Dictionary<string, object?> gift = new() { ["Gift"] = new Dictionary<string, object?>() };

    /// <summary>The offer's name. Without one, <see cref="defaultTitle"/> is shown.</summary>
    [SceneData] internal Label? title;
    [SceneData] internal string defaultTitle = "";
    [SceneData] internal Label? availability;

    /// <summary>The player's balances of the currencies that the offer takes.</summary>
    [SceneData] internal CurrencyBalances? balances;
    [SceneData] internal PriceButton? price;

    /// <summary>The offer's own text on a button that shows a price.</summary>
    [SceneData] internal Label? buyCaption;
    [SceneData] internal PrizeBar? progressBar;

    /// <summary>The main button, and its text when it shows no price.</summary>
    [SceneData] internal Button? buy;
    [SceneData] internal string buyText = "Get it";
    [SceneData] internal PrizePanel? prizePanel;

    /// <summary>The terms of sale, shown for offers that cost money.</summary>
    [SceneData] internal Component? tosText;

    public readonly SceneEvent OnPackPromotion = new(), OnAdPromotion = new(), OnVCPromotion = new();

    public readonly SceneEvent<string> OnInsufficientFunds = new();

    /// <summary>Raised when the server has refused a purchase, and the player has paid nothing.</summary>
    public readonly SceneEvent OnPurchaseFailed = new();

    public readonly SceneEvent<string> OnBuyClick = new(), OnSaleClick = new(), OnAdClick = new();

    /// <summary>Raised with the offer's link, or an empty text.</summary>
    public readonly SceneEvent<string> OnGeneralClick = new();

    private Action? press;

    /// <summary>What is for sale, as the shop describes it: one offer, or the sections of one.</summary>
    private protected IReadOnlyList<Dictionary<string, object?>> Offered { get; set; } = [];

    [field: SceneData] public ItemLockingFlow ItemLockingFlow { get; internal set; }

    public string iapItemId { get; protected set; } = "";

    public override void Created()
    {
        base.Created();
        popupTimer?.OnTimerFinish.Add(TimerFinish);
        buy?.OnClick.Add(() => press?.Invoke());
    }

    /// <summary>Shows an offer. Completes when its pictures are loaded.</summary>
    /// <param name="timer">The timer of the offer's badge, if it has one.</param>
    /// <param name="useEnergyTime">The timer shows when energy refills, and is always visible.</param>
    /// <param name="selectedTab">The selected tab of the main menu.</param>
    public virtual async Task Render(
        Dictionary<string, object?> iapItem, Timer? timer, bool showTos = false, bool useEnergyTime = false, MenuTab? selectedTab = null)
    {
        // Until all is drawn, a press would buy the old offer at the new price.
        press = null;
        Offered = [iapItem];
        iapItemId = TextOf(iapItem["id"]);
        HideCloseButton(Is(iapItem, "hide_close_button"));
        if (title.Exists())
            title.Text = iapItem.GetValueOrDefault("display_name") is string { Length: > 0 } name ? name : defaultTitle;

        RenderBalances(iapItem);
        await RenderProgress(iapItem, Conversion.GetCounterAmount(iapItem) ?? 0L);
        await this.ShowPictures(
            PicturePlaces.ImagesOf(iapItem),
            iapItem.GetValueOrDefault("variants") as IReadOnlyDictionary<string, long>);

        bool hasTimer = useEnergyTime || Is(iapItem, "show_timer");
        SetTimer(hasTimer ? iapItem : null, hasTimer ? timer : null);

        RenderAvailability(iapItem);
        await RenderPrizes(iapItem);
        RenderPrice(iapItem);
        tosText?.SceneObject.SetActive(showTos);
    }

    /// <summary>Called when a purchase that began in this popup has failed.</summary>
    public virtual void SetItemInteractable(Dictionary<string, object?> iapitem)
    {
    }

    /// <param name="own">The offer's own text. If it is empty, the layout's text is used.</param>
    public void RenderButtonText(string? own) => price?.Render(string.IsNullOrEmpty(own) ? buyText : own);

    /// <summary>The pictures that an event has chosen for its currency, if the offer takes it.</summary>
    internal IReadOnlyList<Dictionary<string, object?>>? FindImagesOf(string currency) =>
        Offered.Select(offer => PicturePlaces.OfPrice(offer, currency)).FirstOrDefault(images => images is { Count: > 0 });

    public void InsufficientFunds() => OnInsufficientFunds.Raise(iapItemId);

    /// <summary>Closes the popup as if the player had pressed the close button.</summary>
    public void DisableOffer() => OnClosButtonClick();

    protected void RenderBalances(IReadOnlyDictionary<string, object?> item) =>
        balances?.Render(
            Is(item, "show_counter") ? item.GetValueOrDefault("vc_balance") as IReadOnlyDictionary<string, long> : null, FindImagesOf);

    protected static bool Is(IReadOnlyDictionary<string, object?> item, string key) => item.GetValueOrDefault(key) is true;

    protected static int NumberOf(IReadOnlyDictionary<string, object?> item, string key) =>
        Convert.ToInt32(item.GetValueOrDefault(key) ?? 0, CultureInfo.InvariantCulture);

    protected static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    private static (string Code, long Amount) FindPrice(Dictionary<string, object?> iapItem)
    {
        (string code, long amount) = ((IReadOnlyDictionary<string, long>)iapItem["virtual_currency"]!).First();
        return (code, amount);
    }

    private async Task RenderProgress(Dictionary<string, object?> iapItem, long score)
    {
        if (!progressBar.Exists())
            return;

        bool isShown = Is(iapItem, "show_progress_bar");
        progressBar.SceneObject.SetActive(isShown);
        if (isShown)
            await progressBar.Render(FindPrice(iapItem).Amount, score, gift);
    }

    private void RenderAvailability(Dictionary<string, object?> iapItem)
    {
        int limit = NumberOf(iapItem, "availability");
        if (availability.Exists())
            availability.Text = $"{limit - NumberOf(iapItem, "usages")}/{limit}";
        availability?.SceneObject.SetActive(limit > 0);
    }

    private async Task RenderPrizes(Dictionary<string, object?> iapItem)
    {
        if (!prizePanel.Exists())
            return;

        var prizes = iapItem.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?>;
        if (prizes is { Count: > 0 })
            await prizePanel.Render(prizes);
        prizePanel.SceneObject.SetActive(prizes is { Count: > 0 } && prizePanel.IsShowingPrizes);
    }

    /// <summary>Shows the price, and lets the button take presses.</summary>
    private void RenderPrice(Dictionary<string, object?> iapItem)
    {
        string own = iapItem.GetValueOrDefault("buy_button_text") as string ?? "";
        if (buyCaption.Exists())
            buyCaption.Text = "";
        if (Is(iapItem, "is_ad"))
        {
            OnAdPromotion.Raise();
            RenderButtonText(own);
            press = () => OnAdClick.Raise(iapItemId);
            return;
        }

        OnPackPromotion.Raise();
        switch (iapItem.GetValueOrDefault("store_type"))
        {
            case Tolvik.PromotionTypeDescription.GENERAL:
                RenderButtonText(own);
                press = () => OnGeneralClick.Raise(Is(iapItem, "has_url") ? TextOf(iapItem.GetValueOrDefault("url")) : "");
                break;
            case Tolvik.PromotionTypeDescription.SALE:
                RenderButtonText(own);
                availability?.Hide();
                prizePanel?.Hide();
                press = () => OnSaleClick.Raise(TextOf(iapItem.GetValueOrDefault("item_id")));
                break;
            default:
                RenderCost(iapItem);
                if (buyCaption.Exists())
                    buyCaption.Text = own;
                press = () => OnBuyClick.Raise(iapItemId);
                break;
        }
    }

    private void RenderCost(Dictionary<string, object?> iapItem)
    {
        string before = iapItem.GetValueOrDefault("cost_before_discount") as string ?? "";
        if (Is(iapItem, "is_real_money"))
        {
            price?.Render(TextOf(iapItem["cost"]), before);
            return;
        }

        OnVCPromotion.Raise();
        (string code, long amount) = FindPrice(iapItem);
        bool wasForCurrency = long.TryParse(before, NumberStyles.Integer, CultureInfo.InvariantCulture, out long old);
        string free = iapItem.GetValueOrDefault("free_text") is string { Length: > 0 } text ? text : FREE_TEXT;
        if (!Is(iapItem, "is_free"))
            price?.Render(code, amount, old, PicturePlaces.OfPrice(iapItem, code));
        else if (wasForCurrency)
            price?.Render(code, free, old);
        else
            price?.Render(free, before);
    }
}
