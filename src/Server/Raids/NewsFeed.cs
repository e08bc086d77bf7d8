using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Tells players what has happened to their islands, so that nothing does unseen.</summary>
internal sealed class NewsFeed(Friends friends) : ILoginStep
{
    private const string DOCUMENT = "news_since";
    private const int BLOCKED = 0, ATTACKED = 1, STOLEN = 2;

    /// <summary>The beginning of the player's last absence.</summary>
    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) => player.Write(DOCUMENT, player.LastSeen);

    /// <summary>Latest first. Only a broken building is worth a word of its own, and only until the next visit.</summary>
    [Procedure("GetNews")]
    public NewsList GetNews(PlayerSession player)
    {
        DateTimeOffset since = player.Read<DateTimeOffset>(DOCUMENT);
        return new NewsList(
        [
            .. from blow in Enumerable.Reverse(Hardships.Of(player))
               let raider = friends.Find(player, blow.Raider)
               where raider != null
               let type = blow.Raid == OutcomeIds.STEAL ? STOLEN : blow.Building == null ? BLOCKED : ATTACKED
               select new Item(
                   ServerTime.Text(blow.At), type, raider.Avatar, raider.Name, blow.Coins, Amounts.Round(blow.Coins),
                   IsRead: type != ATTACKED || blow.At <= since),
        ]);
    }

    internal sealed record NewsList([property: JsonPropertyName("News")] List<Item> News);

    internal sealed record Item(
        [property: JsonPropertyName("time")] string Time,
        [property: JsonPropertyName("type")] int Type,
        [property: JsonPropertyName("avatar")] string Avatar,
        [property: JsonPropertyName("player_name")] string Player,
        [property: JsonPropertyName("amount")] long Coins,
        [property: JsonPropertyName("rounded_amount")] long RoundCoins,
        [property: JsonPropertyName("is_read")] bool IsRead)
    {
        [JsonPropertyName("message")]
        public string Message => "";

        [JsonPropertyName("is_promotion_used")]
        public bool IsPromotionUsed => false;
    }
}
