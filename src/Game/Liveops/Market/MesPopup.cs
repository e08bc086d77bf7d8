namespace Kestrane.Ombrix;

/// <summary>The market's popup, with all items and the player's tokens.</summary>
public sealed class MesPopup : PopUp
{
    /// <summary>The id of the background. Content can give it several pictures, for different amounts of tokens.</summary>
    private const string BACKGROUND = "background_image";

    /// <summary>In seconds: how long a press on the next item is remembered.</summary>
    private const float PATIENCE = 3f;

    /// <summary>Creates a place for another item.</summary>
    [SceneData] internal Func<MesGood> makeItem = null!;

    /// <summary>Makes room for that many items. Further ones are reached by scrolling.</summary>
    [SceneData] internal Action<int> makeRoom = null!;
    [SceneData] internal Label title = null!, balance = null!, hint = null!;
    [SceneData] internal Image currency = null!;
    [SceneData] internal Timer popupTimer = null!;
    [SceneData] internal List<MesGood> goods = [];

    public readonly SceneEvent<string> OnItemClicked = new();

    /// <summary>The id of the item that was bought last, and of the one that was pressed last meanwhile.</summary>
    private string? sold, awaited;
    private float secondsLeft;

    public IEnumerable<StoreItem> Items => goods.Select(good => good.item);

    public override void Created()
    {
        base.Created();
        popupTimer.OnTimerFinish.Add(Close);
        OnDeactivate += () => awaited = null;
    }

    public override void Update(float deltaTime)
    {
        if (awaited is not { } id)
            return;

        secondsLeft -= deltaTime;
        if (secondsLeft > 0f && !close!.IsInteractable)
            return;

        awaited = null;
        if (secondsLeft > 0f && Items.FirstOrDefault(item => item.StoreItemId == id)?.clickButton is { } price && Host.Input.CanPress(price))
            price.Click();
    }

    /// <param name="offers">As the shop describes them.</param>
    /// <param name="images">The market's pictures, including that of its tokens.</param>
    /// <param name="areTokensUseful">False when only goods for other currencies are left.</param>
    public async Task Render(
        string name, string currencyId, long amount, List<Dictionary<string, object?>> offers, int secondsRemaining,
        IReadOnlyList<Dictionary<string, object?>> images, bool areTokensUseful = true)
    {
        hint.Text = areTokensUseful ? "From pillars. Gone when we close!" : "These buy nothing more here.";
        (title.Text, balance.Text) = (name, Conversion.FormatNumber(amount));
        popupTimer.StartTimer(secondsRemaining);
        while (goods.Count < offers.Count)
        {
            MesGood good = makeItem();
            good.item.OnClick += id => OnItemClicked.Raise(sold = id);
            foreach (Button? price in (ReadOnlySpan<Button?>)[good.item.priceButton?.button, good.item.plainButton])
                price?.OnRefusedClick.Add(() => Await(good.item));
            goods.Add(good);
        }

        makeRoom(offers.Count);
        goods.ShowFirst(offers.Count);
        currency.Picture = Host.Assets.GetPicture(currencyId);
        await this.ShowPictures(images, new Dictionary<string, long> { [BACKGROUND] = amount });
        await Task.WhenAll(goods.Zip(offers, (good, offer) => good.Render(offer)));
        close?.IsInteractable = true;
    }

    public void SetItemsInteractable(bool areInteractable)
    {
        close?.IsInteractable = areInteractable;
        foreach (StoreItem item in Items)
            item.SetInteractable(areInteractable);
    }

    /// <summary>The player has pressed a price that takes no presses. If that is because another item is being bought, this one comes next.</summary>
    private void Await(StoreItem item)
    {
        if (close!.IsInteractable || sold == item.StoreItemId)
            return;

        item.Beat();
        (awaited, secondsLeft) = (item.StoreItemId, PATIENCE);
    }
}
