using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the news, with buttons to take revenge or buy back stolen coins.</summary>
internal sealed class NewsManager(
    Client client, Player player, MainMenuManager mainMenuManager, TitleData titleData, Revenge revenge, ShopManager shop, PrizeManager prizeManager,
    GameHost host) : IFeature, IDisposable
{
    private const string NEWS_POPUP_ID = "newsPopup", STEAL_RECOVER_ID = "steal_recover_promotion";

    /// <summary>The index is the news type.</summary>
    private static readonly string[] templateKeys = ["news_attack_block", "news_attack_succeed", "news_steal", "news_friendship_accepted"];

    private Dictionary<int, string> templates = [];
    private Task<NewsList> data = Task.FromResult(new NewsList());
    private Router router = null!;
    private Task opening = Task.CompletedTask, buyingBack = Task.CompletedTask;

    public bool IsUnreadNews { get; private set; }

    /// <summary>What <see cref="AbsenceNotification"/> tells at the start. Null when nothing has happened, or the news open by themselves.</summary>
    public Dictionary<string, object?>? Absence { get; private set; }

    public void Init()
    {
        Dictionary<string, string> texts = titleData.GetValues(templateKeys);
        templates = Enumerable.Range(0, templateKeys.Length).ToDictionary(type => type, type => texts.GetValueOrDefault(templateKeys[type], ""));
    }

    string IFeature.LoadPhase => "newsManager.Init";

    /// <summary>Loads the news. A failed request is only logged, as the game can go on without them.</summary>
    public async Task Load()
    {
        data = client.GetNews();
        try
        {
            IReadOnlyList<NewsItem> all = (await data).Items;
            IsUnreadNews = all.Any(news => !news.is_read);
            Absence = IsUnreadNews ? null : Sum([.. all.Where(news => news is { is_new: true, type: NewsItem.BLOCKED or NewsItem.STOLEN })]);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The news can't be read: {failure.Message}");
        }
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        mainMenuManager.OnNewsClicked += OnNewsClicked;
    }

    public void Dispose() => mainMenuManager.OnNewsClicked -= OnNewsClicked;

    /// <param name="source">What has opened the news: "menu" or "login".</param>
    public async Task<PopUp?> RenderNews(string source)
    {
        if (await router.popUps.FindAsync(NEWS_POPUP_ID) is not News popup || router.popUps.OpenPopups.Contains(popup))
            return null;

        Send("menu", "News_popup_opened", ("source", source));
        popup.WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(router.popUps).AvatarTapped);
        popup.WhileOpen(popup.OnRevenge, news => revenge.OpponentId = news.player_id);
        popup.WhileOpen(popup.OnBuyBack, steal =>
        {
            if (buyingBack.IsCompleted)
                (buyingBack = BuyBack(popup, steal)).Forget("Buying back stolen coins");
        });
        popup.Render(data, templates, FindPrice()).Forget("Showing the news");
        return popup;
    }

    /// <summary>Opens the news because the player wants to read them.</summary>
    public void Show() => OnNewsClicked();

    private static Dictionary<string, object?>? Sum(IReadOnlyList<NewsItem> raids) => raids.Count == 0 ? null : new()
    {
        ["notification_code"] = (NotificationId)AbsenceNotification.CODE,
        ["avatar"] = raids[0].avatar,
        ["stolen"] = raids.Sum(raid => raid.amount),
        ["held"] = raids.Count(raid => raid.type == NewsItem.BLOCKED),
    };

    private (string Currency, long Amount, string? Words)? FindPrice() => shop.GetShop.FindShopItem(STEAL_RECOVER_ID) is { IsActive: true } item
        ? (item.VirtualCurrency, item.VirtualCurrencyPrices.GetValueOrDefault(item.VirtualCurrency), shop.FindPriceInWords(item)) : null;

    /// <summary>Buys the stolen coins back. If the game closes before they are granted, the server grants them at the next start.</summary>
    private async Task BuyBack(News popup, NewsItem steal)
    {
        string currency = FindPrice()?.Currency ?? "";
        PurchaseEnd end = await shop.Buy(STEAL_RECOVER_ID, PrizeSource.NewsPromotion);
        if (end == PurchaseEnd.TooPoor)
            shop.GoOnAfterShortage(currency, OnNewsClicked);
        if (end != PurchaseEnd.Bought)
            return;

        router.popUps.Close(popup);
        await client.GrantNewsPromotionPrize();
        Send("menu", "news_promotion_purchased");
        await prizeManager.GrantVirtualCurrencies(
            new Dictionary<string, long> { [Currencies.COINS] = steal.rounded_amount },
            new PrizeOccasion(RewardGainSource.PackPromotion, STEAL_RECOVER_ID));

        // The server grants the coins of the latest steal, which may be newer than the one shown.
        await router.TakeOverBalances(player);
    }

    private void OnNewsClicked()
    {
        if (opening.IsCompleted)
            (opening = Open()).Forget("Opening the news");
    }

    private async Task Open()
    {
        data = client.GetNews();
        if (await RenderNews("menu") is { } popup)
            await router.popUps.Open(popup);
    }
}
