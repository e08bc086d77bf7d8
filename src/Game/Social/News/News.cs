using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>What others have done meanwhile, latest first.</summary>
public sealed class News : PopUp
{
    [SceneData] internal List<NewsRow> items = [];

    /// <summary>Below the list: what buys back the coins of the last steal.</summary>
    [SceneData] internal PriceButton buyBack = null!;
    [SceneData] internal Label stealAmountText = null!;

    public readonly SceneEvent onLoadingStarted = new(), onLoadingEnded = new(), onEmptyList = new(), onNotEmptyList = new();

    /// <summary>The player wants to pay somebody back.</summary>
    public readonly SceneEvent<NewsItem> OnRevenge = new();
    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    /// <summary>Whether there is something to be bought back, and that the player wants it.</summary>
    public readonly SceneEvent<bool> OnDockedItem = new();
    public readonly SceneEvent<NewsItem> OnBuyBack = new();

    private NewsItem? lastSteal;

    public override void Created()
    {
        base.Created();
        buyBack.button.OnClick.Add(() => OnBuyBack.Raise(lastSteal!));
        foreach (NewsRow row in items)
        {
            row.OnRevenge.Add(OnRevenge.Raise);
            row.onAvatarTapped += OnAvatarTapped.Raise;
        }
    }

    /// <param name="templates">By the news's types. {0} is the other one's name, {1} the number of coins.</param>
    /// <param name="price">
    /// Of the coins of the last steal: a currency's code and how much of it, or what else has to be done, in words. Without one, they can't be had.
    /// </param>
    public async Task Render(Task<NewsList> news, IReadOnlyDictionary<int, string> templates, (string Currency, long Amount, string? Words)? price = null)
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
            stealAmountText.Text = Conversion.FormatNumber(steal.rounded_amount);
            if (words != null)
                buyBack.Render(words);
            else
                buyBack.Render(currency, amount);
        }

        OnDockedItem.Raise(steal != null && price != null);
    }
}
