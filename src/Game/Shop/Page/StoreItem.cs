using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>One thing for sale: what the player gets, and what it costs. It only tells that it was pressed.</summary>
public class StoreItem : Interactable, IReleaseImages, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    /// <summary>A sum of game currency, on a button of its own.</summary>
    [SceneData] internal PriceButton? priceButton;

    /// <summary>For what is free, seen, or costs money.</summary>
    [SceneData] internal Button? plainButton;
    [SceneData] internal Rect? goods;
    [SceneData] internal PrizePanel? prizePanel;
    [SceneData] internal TextHolder? salePercent, oldPrize;

    /// <summary>On what one gets most of for its price.</summary>
    [SceneData] internal Component? best;
    [SceneData] internal Button? infoButton;
    [SceneData] internal string infoPopupName = "", adText = "WatchAd", freeText = "Free", taskText = "Collect";

    public readonly SceneEvent OnStoreItem = new(), OnAdItem = new();

    /// <summary>Whether it can be had.</summary>
    public readonly SceneEvent<bool> OnToggle = new();

    /// <summary>The player has got it.</summary>
    public readonly SceneEvent OnHop = new();

    protected bool isActive = true;
    protected bool isAd;
    protected int availabilityInt;

    private Action? lastClickAction, lastInfoClickAction;

    /// <summary>With the item's id.</summary>
    public new event Action<string>? OnClick;
    public event Action<string>? OnClickAd;

    /// <summary>With the popup that explains it, and the item's id.</summary>
    public event Action<string, string>? OnInfoClicked;

    /// <summary>A purchase begins: until it ends, nothing else can be pressed.</summary>
    public event Action<bool>? SetItemsInteractablesAction;

    public string StoreItemId { get; private set; } = "";
    public int itemUsages { get; protected set; }

    /// <summary>Takes no presses until all is drawn: what is pressed must be what is seen.</summary>
    public virtual async Task Render(Dictionary<string, object?> iapItem)
    {
        LetGo();
        isAd = (bool)iapItem["is_ad"]!;
        string id = Convert.ToString(iapItem["id"], CultureInfo.InvariantCulture) ?? "";
        if (id != StoreItemId)
            this.ReleasePictures();
        StoreItemId = id;
        (availabilityInt, itemUsages) = ((int)iapItem["availability"]!, (int)iapItem["usages"]!);
        isActive = availabilityInt == 0 || itemUsages < availabilityInt;

        Task images = this.ShowPictures(FindPictures(iapItem));
        await RenderComponents(iapItem);
        SetInteractable(isInteractable: true);
        clickButton!.OnClick.Add(lastClickAction = () => Press(iapItem));
        OnToggle.Raise(isActive);
        await images;
    }

    public virtual async Task RenderComponents(Dictionary<string, object?> iapItem)
    {
        ShowPrice(iapItem);
        (isAd ? OnAdItem : OnStoreItem).Raise();
        if (prizePanel.Exists())
            await prizePanel.Render((Dictionary<string, object?>)iapItem["prizes"]!);

        ShowSale(iapItem);
        if (infoButton.Exists())
        {
            string id = StoreItemId;
            infoButton.OnClick.Add(lastInfoClickAction = () => OnInfoClicked?.Invoke(infoPopupName, id));
        }
    }

    public virtual void ReleaseImages()
    {
        this.ReleasePictures();
        prizePanel?.ReleaseImages();
    }

    protected virtual void OnPurchaseStart(Dictionary<string, object?> iapItem)
    {
    }

    /// <summary>Those that the server has chosen for it, or else what it brings first.</summary>
    protected virtual IReadOnlyList<Dictionary<string, object?>>? FindPictures(Dictionary<string, object?> iapItem) =>
        iapItem["dynamicImages"] is IReadOnlyList<Dictionary<string, object?>> { Count: > 0 } chosen ? chosen
        : (iapItem.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?>)?.Keys.FirstOrDefault() is { } first ? [new() { ["id"] = "goods", ["image_address"] = first }]
        : null;

    private void Press(Dictionary<string, object?> iapItem)
    {
        if (!isActive || IsLocked)
            return;

        OnPurchaseStart(iapItem);
        if (iapItem["is_real_money"] is false)
            SetItemsInteractablesAction?.Invoke(false);

        (isAd ? OnClickAd : OnClick)?.Invoke(StoreItemId);
    }

    private void LetGo()
    {
        if (lastClickAction != null)
            clickButton?.OnClick.Remove(lastClickAction);
        if (lastInfoClickAction != null)
            infoButton?.OnClick.Remove(lastInfoClickAction);
        (lastClickAction, lastInfoClickAction) = (null, null);
    }

    private void ShowPrice(Dictionary<string, object?> iapItem)
    {
        string? own = iapItem.GetValueOrDefault("buy_button_text") is string { Length: > 0 } given ? given : null;
        string? plain = iapItem["is_real_money"] is true ? iapItem["cost"] as string
            : isAd ? own ?? adText
            : iapItem.GetValueOrDefault("is_task") is true ? own ?? taskText
            : iapItem["is_free"] is true ? iapItem["free_text"] is string { Length: > 0 } text ? text : freeText
            : null;
        (string code, long amount) = ((IReadOnlyDictionary<string, long>)iapItem["virtual_currency"]!).First();

        // Either may be missing where the layout knows what is sold.
        clickButton = plain == null ? priceButton?.button ?? clickButton : plainButton ?? clickButton;
        priceButton?.SceneObject.SetActive(plain == null);
        plainButton?.SceneObject.SetActive(plain != null);
        if (plain == null)
            priceButton?.Render(code, amount);
        else if (plainButton?.Label is { } label)
            label.Text = plain;
    }

    private void ShowSale(Dictionary<string, object?> iapItem)
    {
        int percent = (int)iapItem["sale_percent"]!;
        salePercent?.SceneObject.SetActive(percent != 0);
        oldPrize?.SceneObject.SetActive(percent != 0);
        if (percent == 0)
            return;

        salePercent?.SetText($"{percent}% MORE");
        oldPrize?.SetText(Conversion.FormatNumber((int)iapItem["sale_old_amount"]!, NumberFormat.Billion, MAX_DIGITS));
    }
}
