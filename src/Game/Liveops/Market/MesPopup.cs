namespace Kestrane.Ombrix;

/// <summary>Everything that a weekend's market sells, and the tokens to pay for it.</summary>
public sealed class MesPopup : PopUp
{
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
        foreach (StoreItem item in items)
            item.OnClick += OnItemClicked.Raise;
        popupTimer.OnTimerFinish.Add(Close);
    }

    /// <summary>Ends when all is drawn.</summary>
    /// <param name="offers">As the shop describes them.</param>
    public async Task Render(string name, string currencyId, long amount, List<Dictionary<string, object?>> offers, int secondsRemaining)
    {
        (title.Text, balance.Text) = (name, Conversion.FormatNumber(amount));
        currency.Picture = Host.Assets.GetPicture(currencyId);
        popupTimer.StartTimer(secondsRemaining);
        var drawing = new List<Task>();
        for (int i = 0; i < items.Count; i++)
        {
            items[i].SceneObject.SetActive(i < offers.Count);
            if (i < offers.Count)
                drawing.Add(Render(items[i], soldMarks[i], offers[i], amount));
        }

        await Task.WhenAll(drawing);
    }

    public void SetItemsInteractable(bool areInteractable)
    {
        close?.IsInteractable = areInteractable;
        foreach (StoreItem item in items)
            item.SetInteractable(areInteractable);
    }

    private async Task Render(StoreItem item, Image soldMark, Dictionary<string, object?> offer, long amount)
    {
        await item.Render(offer);
        close?.IsInteractable = true;
        bool isSold = (int)offer["availability"]! is > 0 and var most && (int)offer["usages"]! >= most;
        soldMark.SceneObject.SetActive(isSold);
        item.priceButton!.SceneObject.SetActive(!isSold);
        item.SetInteractable(!isSold && ((IReadOnlyDictionary<string, long>)offer["virtual_currency"]!).First().Value <= amount);
    }
}
