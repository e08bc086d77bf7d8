namespace Kestrane.Ombrix;

/// <summary>Everything that a weekend's market sells, and the tokens to pay for it.</summary>
public sealed class MesPopup : PopUp
{
    /// <summary>What the market says of an offer, besides what the shop does.</summary>
    public const string CAN_BE_HAD = "can_be_had", IS_SOLD = "is_sold";

    /// <summary>Makes a place for one more of the goods, with the mark that it is sold.</summary>
    [SceneData] internal Func<(StoreItem Item, Image SoldMark)> makeItem = null!;

    /// <summary>For so many; further ones are reached by scrolling.</summary>
    [SceneData] internal Action<int> makeRoom = null!;
    [SceneData] internal Label title = null!, balance = null!;
    [SceneData] internal Image currency = null!;
    [SceneData] internal Timer popupTimer = null!;
    [SceneData] internal List<StoreItem> items = [];

    /// <summary>By their items: what has been bought already.</summary>
    [SceneData] internal List<Image> soldMarks = [];

    public readonly SceneEvent<string> OnItemClicked = new();

    public override void Created()
    {
        base.Created();
        popupTimer.OnTimerFinish.Add(Close);
    }

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="offers">As the shop describes them.</param>
    public async Task Render(string name, string currencyId, long amount, List<Dictionary<string, object?>> offers, int secondsRemaining)
    {
        (title.Text, balance.Text) = (name, Conversion.FormatNumber(amount));
        currency.Picture = Host.Assets.GetPicture(currencyId);
        popupTimer.StartTimer(secondsRemaining);
        while (items.Count < offers.Count)
        {
            (StoreItem item, Image soldMark) = makeItem();
            item.OnClick += OnItemClicked.Raise;
            items.Add(item);
            soldMarks.Add(soldMark);
        }

        makeRoom(offers.Count);
        var drawing = new List<Task>();
        for (int i = 0; i < items.Count; i++)
        {
            items[i].SceneObject.SetActive(i < offers.Count);
            if (i < offers.Count)
                drawing.Add(Render(items[i], soldMarks[i], offers[i]));
        }

        await Task.WhenAll(drawing);
    }

    public void SetItemsInteractable(bool areInteractable)
    {
        close?.IsInteractable = areInteractable;
        foreach (StoreItem item in items)
            item.SetInteractable(areInteractable);
    }

    private async Task Render(StoreItem item, Image soldMark, Dictionary<string, object?> offer)
    {
        await item.Render(offer);
        close?.IsInteractable = true;
        bool isSold = offer.GetValueOrDefault(IS_SOLD) is true;
        soldMark.SceneObject.SetActive(isSold);
        item.priceButton!.SceneObject.SetActive(!isSold);
        item.SetInteractable(offer.GetValueOrDefault(CAN_BE_HAD) is true);
    }
}
