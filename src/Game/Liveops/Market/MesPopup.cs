namespace Kestrane.Ombrix;

/// <summary>The market's popup, with all items and the player's tokens.</summary>
public sealed class MesPopup : PopUp
{
    /// <summary>The id of the background. Content can give it several pictures, for different amounts of tokens.</summary>
    private const string BACKGROUND = "background_image";

    /// <summary>Creates a place for another item.</summary>
    [SceneData] internal Func<MesGood> makeItem = null!;

    /// <summary>Makes room for that many items. Further ones are reached by scrolling.</summary>
    [SceneData] internal Action<int> makeRoom = null!;
    [SceneData] internal Label title = null!, balance = null!, hint = null!;
    [SceneData] internal Image currency = null!;
    [SceneData] internal Timer popupTimer = null!;
    [SceneData] internal List<MesGood> goods = [];

    public readonly SceneEvent<string> OnItemClicked = new();

    private EarlyPurchase early = null!;

    public IEnumerable<StoreItem> Items => goods.Select(good => good.item);

    public override void Created()
    {
        base.Created();
        popupTimer.OnTimerFinish.Add(Close);
        early = this.With<EarlyPurchase>();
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
            good.item.OnClick += OnItemClicked.Raise;
            goods.Add(good);
        }

        makeRoom(offers.Count);
        goods.ShowFirst(offers.Count);
        currency.Picture = Host.Assets.GetPicture(currencyId);
        await this.ShowPictures(images, new Dictionary<string, long> { [BACKGROUND] = amount });
        await Task.WhenAll(goods.Zip(offers, (good, offer) => good.Render(offer)));
        close?.IsInteractable = true;
        early.End();
    }

    public void SetItemsInteractable(bool areInteractable)
    {
        close?.IsInteractable = areInteractable;
        foreach (StoreItem item in Items)
            item.SetInteractable(areInteractable);
    }
}
