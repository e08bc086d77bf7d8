using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Gives players a present on each day on which they play, and a gift on certain days of the month. The content determines the length of both
/// tracks. If there are several buckets, the next one starts when a round is over. Whoever was away for days is welcomed with a row of
/// their own.
/// </summary>
internal sealed class Calendar(Catalog catalog, EventPrizes prizes, TimeProvider clock)
{
    private const string DOCUMENT = "calendar";
    private const string ROW = "consecutive_days", TOTAL = "total_days", END = "total_days_end_month";

    [Procedure("GetDailyRewards")]
    public CalendarReply GetDailyRewards(PlayerSession player)
    {
        CalendarDay day = Today(player);
        player.Write(DOCUMENT, day);

        int due = day.IsClaimed ? 0 : day is { IsWelcome: true, InRow: 1 } ? FindWelcome()?.AfterDays ?? 1 : 1;
        return new CalendarReply(Prizes.BY_ISLAND, new Track(FindRow(day).Name, day.InRow, due),
            new Track(Find(TOTAL, day.Months).Name, day.InTotal, due), new Bucket(Find(END, day.Months).Name));
    }

    /// <summary>Gives the present of the open day and, if there is one, the month's gift. The game reports both with one call.</summary>
    [Procedure("GrantDailyReward")]
    public void GrantDailyReward(PlayerSession player)
    {
        // The day that the game has shown counts, even if midnight has passed since.
        CalendarDay day = player.Read<CalendarDay>(DOCUMENT) is { IsClaimed: false } shown ? shown : Today(player);
        if (day.IsClaimed)
            return;

        // The game shows only one gift a day: the first that the catalog has for it.
        CatalogItem?[] gifts = [catalog.Day(Find(TOTAL, day.Months).Name, day.InTotal), catalog.Day(Find(END, day.Months).Name, day.InTotal)];
        foreach (CatalogItem? present in new[] { catalog.Day(FindRow(day).Name, day.InRow), catalog.Items.FirstOrDefault(gifts.Contains) })
        {
            if (present != null)
                prizes.Pay(player, catalog.WithBackup(present), Prizes.BY_ISLAND);
        }

        player.Counters.Add("login_days", 1);
        player.Write(DOCUMENT, day with { IsClaimed = true });
    }

    private CalendarDay Today(PlayerSession player)
    {
        DateOnly date = ServerTime.DayOf(clock.GetUtcNow());
        if (player.Read<CalendarDay>(DOCUMENT) is not { } last)
            return new CalendarDay(date, 1, 1, false);

        int daysInTotal = Math.Max(Find(TOTAL, last.Months).Days, Find(END, last.Months).Days);
        return last.On(date, day => FindRow(day).Days, daysInTotal, FindWelcome()?.AfterDays ?? 0);
    }

    private Catalog.CalendarBucket FindRow(CalendarDay day) =>
        (day.IsWelcome ? FindWelcome() : null) ?? Find(ROW, day.Rows);

    /// <summary>Returns the row for players who were away for days; null if the content has none.</summary>
    private Catalog.CalendarBucket? FindWelcome() =>
        catalog.Calendar.GetValueOrDefault(ROW)?.FirstOrDefault(bucket => bucket.AfterDays > 0);

    private Catalog.CalendarBucket Find(string track, int round) =>
        catalog.Calendar.GetValueOrDefault(track)?.Where(bucket => bucket.AfterDays == 0).ToArray() is { Length: > 0 } buckets
            ? buckets[round % buckets.Length]
            : new("", 0, 0);

    /// <param name="Counter">The number of the track's open day.</param>
    /// <param name="Due">
    /// 1 while the day's present wasn't collected, and otherwise 0. For a player who is welcomed after an absence, the days that it has lasted
    /// at least.
    /// </param>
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
        [property: JsonPropertyName(ROW)] Track Row,
        [property: JsonPropertyName(TOTAL)] Track Total,
        [property: JsonPropertyName(END)] Bucket End);
}
