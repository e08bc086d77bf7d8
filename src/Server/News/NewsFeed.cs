using System.Globalization;
using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Tells players about raids on their island and about new friends.</summary>
internal sealed class NewsFeed(Friends friends, Friendships friendships, Targets targets, Actions actions) : ILoginStep
{
    private const string DOCUMENT = "news_since";
    private const int BLOCKED = 0, ATTACKED = 1, STOLEN = 2, BEFRIENDED = 3;
    private const int MOST = 20;

    /// <summary>The shop's id of the offer to buy back stolen coins.</summary>
    internal const string BUY_BACK = "steal_recover_promotion";

    /// <summary>The document with the steals for which the player has done so.</summary>
    private const string BOUGHT_BACK = "news_bought_back";

    /// <summary>Stores when the player's last absence began. News are shown from then on.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        player.Write(DOCUMENT, player.LastSeen);

        // The game may have closed between the payment and this call.
        GiveBack(player);
    }

    /// <summary>Gives back the coins of the last steal, if the player has paid for that in the shop. Each steal is paid back once.</summary>
    [Procedure("GrantNewsPromotionPrize")]
    public void GiveBack(PlayerSession player)
    {
        Dictionary<string, bool> had = player.ReadAll<bool>(BOUGHT_BACK);
        if (had.Count >= Shop.CountSold(player, BUY_BACK)
            || Hardships.Of(player).Where(blow => blow.Coins > 0 && !had.ContainsKey(Key(blow.At))).MaxBy(blow => blow.At) is not { } steal)
            return;

        player.Write(BOUGHT_BACK, Key(steal.At), true);
        actions.Give(player, Currencies.COINS, Amounts.Round(steal.Coins));
    }

    /// <summary>Returns the news, the latest first. A broken building is named only if it is still broken, and only until the next visit.</summary>
    [Procedure("GetNews")]
    public NewsList GetNews(PlayerSession player)
    {
        DateTimeOffset since = player.Read<DateTimeOffset>(DOCUMENT);
        Dictionary<string, bool> had = player.ReadAll<bool>(BOUGHT_BACK);
        IEnumerable<(string Who, int Type, DateTimeOffset At, long Coins)> raids = Hardships.Of(player).Select(blow =>
            (blow.Raider, blow.Raid == OutcomeIds.STEAL ? STOLEN : blow.Building == null ? BLOCKED : ATTACKED, blow.At, blow.Coins));
        IEnumerable<(string Who, int Type, DateTimeOffset At, long Coins)> meetings =
            friendships.FriendsSince(player).Select(friend => (friend.Key, BEFRIENDED, friend.Value, 0L));

        return new NewsList(
        [
            .. (from news in raids.Concat(meetings).OrderByDescending(news => news.At)
                let other = friends.Find(player, news.Who)
                where other != null
                select new Item(
                    other.Id, ServerTime.Text(news.At), news.Type, other.Avatar, other.Name, news.Coins, Amounts.Round(news.Coins),
                    IsRead: news.Type != ATTACKED || news.At <= since, IsPromotionUsed: had.ContainsKey(Key(news.At)),
                    IsNew: news.At > since, CanBeRaided: targets.MayPlan(player, other.Id))).Take(MOST),
        ]);
    }

    private static string Key(DateTimeOffset at) => at.ToString("O", CultureInfo.InvariantCulture);

    internal sealed record NewsList([property: JsonPropertyName("News")] List<Item> News);

    internal sealed record Item(
        [property: JsonPropertyName("player_id")] string PlayerId,
        [property: JsonPropertyName("time")] string Time,
        [property: JsonPropertyName("type")] int Type,
        [property: JsonPropertyName("avatar")] string Avatar,
        [property: JsonPropertyName("player_name")] string Player,
        [property: JsonPropertyName("amount")] long Coins,
        [property: JsonPropertyName("rounded_amount")] long RoundCoins,
        [property: JsonPropertyName("is_read")] bool IsRead,
        [property: JsonPropertyName("is_promotion_used")] bool IsPromotionUsed,
        [property: JsonPropertyName("is_new")] bool IsNew,
        [property: JsonPropertyName("can_be_raided")] bool CanBeRaided)
    {
        [JsonPropertyName("message")]
        public string Message => "";
    }
}
