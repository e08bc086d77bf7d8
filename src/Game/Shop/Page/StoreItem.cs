using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>An item in the store, with its prizes and price. It only raises events for presses.</summary>
public class StoreItem : Interactable, IReleaseImages, IShowsPictures
{
    private const int MAX_DIGITS = 3;

    [SceneData] internal PriceButton? priceButton;

    /// <summary>The button for items that are free, cost money, or are paid by watching an advert.</summary>
    [SceneData] internal Button? plainButton;
    [SceneData] internal Rect? goods;

    /// <summary>On the picture of the first prize: tells about that prize, and shows the wheel behind a ticket.</summary>
    [SceneData] internal PrizeTooltip? details;
    [SceneData] internal PrizePanel? prizePanel;
    [SceneData] internal TextHolder? salePercent, oldPrize;

    /// <summary>Marks the item with the best value for its price.</summary>
    [SceneData] internal Component? best;
    [SceneData] internal Button? infoButton;
    [SceneData] internal string infoPopupName = "", adText = "WatchAd", freeText = "Free", taskText = "Collect";

    public readonly SceneEvent OnStoreItem = new(), OnAdItem = new();

    /// <summary>Raised with whether the item can be bought.</summary>
    public readonly SceneEvent<bool> OnToggle = new();

    /// <summary>Raised when the item was bought.</summary>
    public readonly SceneEvent OnHop = new();

    protected bool isActive = true;
    protected bool isAd;
    protected int availabilityInt;

    private Action? lastClickAction, lastInfoClickAction;

    public new event Action<string>? OnClick;
    public event Action<string>? OnClickAd;

    /// <summary>Raised with the id of the info popup and the item's id.</summary>
    public event Action<string, string>? OnInfoClicked;

    /// <summary>Raised with false when a purchase begins, to block the other items until it ends.</summary>
    public event Action<bool>? SetItemsInteractablesAction;

    public string StoreItemId { get; private set; } = "";
    public int itemUsages { get; protected set; }

    public override void Created()
    {
        base.Created();
        foreach (Button? button in (ReadOnlySpan<Button?>)[priceButton?.button, plainButton])
        {
            button?.OnLockedPress.Add(Await);
            button?.OnRefusedClick.Add(Await);
        }

        void Await() => SceneObject.GetAbove<EarlyPurchase>()?.Await(this);
    }

    /// <summary>Draws the item. It takes no presses until the price is drawn, so that the player never buys anything but what is visible.</summary>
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
        Wire(clickButton!, ref lastClickAction, () => Press(iapItem));
        OnToggle.Raise(isActive);
        await images;
    }

    public virtual async Task RenderComponents(Dictionary<string, object?> iapItem)
    {
        ShowPrice(iapItem);
        (isAd ? OnAdItem : OnStoreItem).Raise();
        var prizes = (Dictionary<string, object?>)iapItem["prizes"]!;
        details?.Render(PrizeWords.Describe(prizes.Values.FirstOrDefault()));
        if (prizePanel.Exists())
            await prizePanel.Render(prizes);

        ShowSale(iapItem);
        if (infoButton.Exists())
        {
            string id = StoreItemId;
            Wire(infoButton, ref lastInfoClickAction, () => OnInfoClicked?.Invoke(infoPopupName, id));
        }
    }

    public virtual void ReleaseImages()
    {
        this.ReleasePictures();
        details?.ReleaseImages();
        prizePanel?.ReleaseImages();
    }

    protected virtual void OnPurchaseStart(Dictionary<string, object?> iapItem)
    {
    }

    /// <summary>
    /// The pictures that the server has chosen for the item, or else that of its first prize. Without any, nobody would know what is sold.
    /// </summary>
    protected virtual IReadOnlyList<Dictionary<string, object?>>? FindPictures(Dictionary<string, object?> iapItem)
    {
        Dictionary<string, object?>? first = PicturePlaces.OfFirstPrize(
            iapItem.GetValueOrDefault("prizes") as IReadOnlyDictionary<string, object?>, "goods");
        if (iapItem["dynamicImages"] is IReadOnlyList<Dictionary<string, object?>> { Count: > 0 } chosen)
            return [.. chosen.Select(image =>
                image.GetValueOrDefault("id") is "goods" ? new(image) { [Pictures.OR_ELSE] = first?.GetValueOrDefault("image_address") } : image)];

        return first != null ? [first] : null;
    }

    private void Press(Dictionary<string, object?> iapItem)
    {
        if (!isActive || IsLocked)
            return;

        OnPurchaseStart(iapItem);
        if (iapItem["is_real_money"] is false)
        {
            SceneObject.GetAbove<EarlyPurchase>()?.Begin(this);
            SetItemsInteractablesAction?.Invoke(false);
        }

        (isAd ? OnClickAd : OnClick)?.Invoke(StoreItemId);
    }

    /// <summary>While pictures load, the item may be drawn again. Only the last drawing takes the press.</summary>
    private static void Wire(Button button, ref Action? last, Action action)
    {
        if (last != null)
            button.OnClick.Remove(last);
        button.OnClick.Add(last = action);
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

        // A layout for one kind of price has only one of these buttons.
        clickButton = plain == null ? priceButton?.button ?? clickButton : plainButton ?? clickButton;
        priceButton?.SceneObject.SetActive(plain == null);
        plainButton?.SceneObject.SetActive(plain != null);
        if (plain == null)
            priceButton?.Render(code, amount, images: PicturePlaces.OfPrice(iapItem, code));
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
