using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A present for each day that the player comes by, and a gift on certain days of the month.</summary>
internal sealed class Calendar(Catalog catalog, EventPrizes prizes, TimeProvider clock)
{
    private const string DOCUMENT = "calendar";
    private const string ROW = "w1", TOTAL = "m1", END = "e1";

    [Procedure("GetDailyRewards")]
    public CalendarReply GetDailyRewards(PlayerSession player)
    {
        CalendarDay day = Today(player);
        player.Write(DOCUMENT, day);

        int due = day.IsClaimed ? 0 : 1;
        return new CalendarReply(Prizes.BY_ISLAND, new Track(ROW, day.InRow, due), new Track(TOTAL, day.InTotal, due), new Bucket(END));
    }

    /// <summary>Gives the open day's present and, where there is one, the month's gift. The game reports only this once for both.</summary>
    [Procedure("GrantDailyReward")]
    public void GrantDailyReward(PlayerSession player)
    {
        // The day that was shown counts, also when midnight has passed since.
        CalendarDay day = player.Read<CalendarDay>(DOCUMENT) is { IsClaimed: false } shown ? shown : Today(player);
        if (day.IsClaimed)
            return;

        // The game shows one gift a day, the first that the catalog has for it.
        CatalogItem?[] gifts = [catalog.Day(TOTAL, day.InTotal), catalog.Day(END, day.InTotal)];
        foreach (CatalogItem? present in new[] { catalog.Day(ROW, day.InRow), catalog.Items.FirstOrDefault(gifts.Contains) })
        {
            if (present != null)
                prizes.Pay(player, catalog.WithBackup(present), Prizes.BY_ISLAND);
        }

        player.Counters.Add("login_days", 1);
        player.Write(DOCUMENT, day with { IsClaimed = true });
    }

    private CalendarDay Today(PlayerSession player) =>
        CalendarDay.On(ServerTime.DayOf(clock.GetUtcNow()), player.Read<CalendarDay>(DOCUMENT));

    /// <param name="Counter">The track's open day.</param>
    /// <param name="Due">1 while its present is waiting.</param>
    internal sealed record Track(
        [property: JsonPropertyName("bucket")] string Bucket,
        [property: JsonPropertyName("counter")] int Counter,
        [property: JsonPropertyName("days_since_last_login")] int Due)
    {
        [JsonPropertyName("reward_received")]
        public IReadOnlyList<object> Received => [];
    }

    internal sealed record Bucket([property: JsonPropertyName("bucket")] string Name);

    internal sealed record CalendarReply(
        [property: JsonPropertyName("vcMultipliers_id")] string MultipliersId,
        [property: JsonPropertyName("consecutive_days")] Track Row,
        [property: JsonPropertyName("total_days")] Track Total,
        [property: JsonPropertyName("total_days_end_month")] Bucket End);
}
