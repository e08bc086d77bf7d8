using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>An offer: what there is to be had, and for how much. It says that it was pressed; whoever listens sells.</summary>
public partial class CommercialPopup : PopUp
{
    private const string FREE_TEXT = "Free";
    private static readonly Dictionary<string, object?> gift = new() { ["Gift"] = new Dictionary<string, object?>() };

    /// <summary>What the offer is called; the layout's own name stays where it has none.</summary>
    [SceneData] internal Label? title;
    [SceneData] internal string defaultTitle = "";
    [SceneData] internal Label? availability;

    /// <summary>What the player has of the currencies that the offer takes.</summary>
    [SceneData] internal CurrencyBalances? balances;
    [SceneData] internal PriceButton? price;

    /// <summary>Its words where the button has a price.</summary>
    [SceneData] internal Label? buyCaption;
    [SceneData] internal PrizeBar? progressBar;

    /// <summary>The main button, and what it says if it names no price.</summary>
    [SceneData] internal Button? buy;
    [SceneData] internal string buyText = "Get it";
    [SceneData] internal PrizePanel? prizePanel;

    /// <summary>The terms for what costs money.</summary>
    [SceneData] internal Component? tosText;

    public readonly SceneEvent OnPackPromotion = new(), OnAdPromotion = new(), OnVCPromotion = new();

    /// <summary>The player has too little for it.</summary>
    public readonly SceneEvent<string> OnInsufficientFunds = new();

    /// <summary>With the offer's id.</summary>
    public readonly SceneEvent<string> OnBuyClick = new(), OnSaleClick = new(), OnAdClick = new();

    /// <summary>With the link, if there is one.</summary>
    public readonly SceneEvent<string> OnGeneralClick = new();

    private Action? press;

    [field: SceneData] public ItemLockingFlow ItemLockingFlow { get; internal set; }

    /// <summary>Of the offer that is shown.</summary>
    public string iapItemId { get; protected set; } = "";

    public override void Created()
    {
        base.Created();
        popupTimer?.OnTimerFinish.Add(TimerFinish);
        buy?.OnClick.Add(() => press?.Invoke());
    }

    /// <summary>Shows an offer. Done when its pictures are there.</summary>
    /// <param name="timer">Of the offer's badge, if it has one.</param>
    /// <param name="useEnergyTime">The timer says when there is more energy, and is shown in any case.</param>
    /// <param name="selectedTab">Of the main menu.</param>
    public virtual async Task Render(
        Dictionary<string, object?> iapItem, Timer? timer, bool showTos = false, bool useEnergyTime = false, MenuTab? selectedTab = null)
    {
        // What is pressed until all is there would be the old offer at the new price.
        press = null;
        iapItemId = TextOf(iapItem["id"]);
        HideCloseButton(Is(iapItem, "hide_close_button"));
        if (title.Exists())
            title.Text = iapItem.GetValueOrDefault("display_name") is string { Length: > 0 } name ? name : defaultTitle;

        RenderBalances(iapItem);
        await RenderProgress(iapItem, Conversion.GetCounterAmount(iapItem) ?? 0L);
        await this.ShowPictures(
            iapItem.GetValueOrDefault("dynamicImages") as IReadOnlyList<Dictionary<string, object?>>,
            iapItem.GetValueOrDefault("variants") as IReadOnlyDictionary<string, long>);

        bool hasTimer = useEnergyTime || Is(iapItem, "show_timer");
        SetTimer(hasTimer ? iapItem : null, hasTimer ? timer : null);

        RenderAvailability(iapItem);
        await RenderPrizes(iapItem);
        RenderPrice(iapItem);
        tosText?.SceneObject.SetActive(showTos);
    }

    /// <summary>The purchase that began here has come to nothing.</summary>
    public virtual void SetItemInteractable(Dictionary<string, object?> iapitem)
    {
    }

    /// <param name="own">The offer's own words; the layout's stay where it has none.</param>
    public void RenderButtonText(string? own) => price?.Render(string.IsNullOrEmpty(own) ? buyText : own);

    public void InsufficientFunds() => OnInsufficientFunds.Raise(iapItemId);

    /// <summary>As if the player had closed it.</summary>
    public void DisableOffer() => OnClosButtonClick();

    protected void RenderBalances(IReadOnlyDictionary<string, object?> item) =>
        balances?.Render(Is(item, "show_counter") ? item.GetValueOrDefault("vc_balance") as IReadOnlyDictionary<string, long> : null);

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

    /// <summary>From here on it can be pressed.</summary>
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
        if (Is(iapItem, "is_free"))
        {
            price?.Render(iapItem.GetValueOrDefault("free_text") is string { Length: > 0 } free ? free : FREE_TEXT);
            return;
        }

        (string code, long amount) = FindPrice(iapItem);
        price?.Render(code, amount, long.TryParse(before, NumberStyles.Integer, CultureInfo.InvariantCulture, out long old) ? old : 0L);
    }
}
