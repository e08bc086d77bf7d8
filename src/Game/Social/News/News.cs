using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The news: what other players have done to the player's island, latest first.</summary>
public sealed class News : PopUp
{
    [SceneData] internal List<NewsRow> items = [];

    /// <summary>The docked row at the bottom, which offers to buy back the coins of the last steal.</summary>
    [SceneData] internal PriceButton buyBack = null!;
    [SceneData] internal NamePlate thief = null!;
    [SceneData] internal Label stealAmountText = null!;

    public readonly SceneEvent onLoadingStarted = new(), onLoadingEnded = new(), onEmptyList = new(), onNotEmptyList = new();

    /// <summary>Raised when the player chooses the other player for the next raid.</summary>
    public readonly SceneEvent<NewsItem> OnRevenge = new();
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>The first is raised with whether the docked row is shown, the second when the player buys the coins back.</summary>
    public readonly SceneEvent<bool> OnDockedItem = new();
    public readonly SceneEvent<NewsItem> OnBuyBack = new();

    private NewsItem? lastSteal;

    public override void Created()
    {
        base.Created();
        buyBack.button.OnClick.Add(() => OnBuyBack.Raise(lastSteal!));
        thief.OnFaceTapped(OnAvatarTapped.Raise);
        foreach (NewsRow row in items)
        {
            row.OnRevenge.Add(OnRevenge.Raise);
            row.onAvatarTapped += OnAvatarTapped.Raise;
        }
    }

    /// <param name="templates">Message templates by news type. {0} is the other player's name, {1} the number of coins.</param>
    /// <param name="price">
    /// The price of the stolen coins: a currency and amount, or a text for other kinds of payment. Null when they can't be bought back.
    /// </param>
    public async Task Render(
        Task<NewsList> news, IReadOnlyDictionary<int, string> templates, (string Currency, long Amount, string? Words)? price = null)
    {
        onLoadingStarted.Raise();
        IReadOnlyList<NewsItem> all = [];
        try
        {
            all = (await news).Items;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Host.Note($"The news can't be read: {failure.Message}");
        }

        for (int i = 0; i < items.Count; i++)
            items[i].Render(i < all.Count ? all[i] : null, templates);
        ShowLastSteal(all.FirstOrDefault(item => item is { type: NewsItem.STOLEN, is_promotion_used: false, rounded_amount: > 0 }), price);
        (all.Count > 0 ? onNotEmptyList : onEmptyList).Raise();
        onLoadingEnded.Raise();
    }

    private void ShowLastSteal(NewsItem? steal, (string Currency, long Amount, string? Words)? price)
    {
        lastSteal = steal;
        if (steal != null && price is var (currency, amount, words))
        {
            thief.Render(steal.player_name, "Get them back?", steal.avatar);
            stealAmountText.Text = Conversion.FormatNumber(steal.rounded_amount);
            if (words != null)
                buyBack.Render(words);
            else
                buyBack.Render(currency, amount);
        }

        OnDockedItem.Raise(steal != null && price != null);
    }
}
