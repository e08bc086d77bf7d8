namespace Kestrane.Tolvik;

/// <summary>Analytics events about the calendar.</summary>
internal static class DailyRewardEvents
{
    /// <param name="item">The present that the event is about, if there is one.</param>
    public static void SendEvent(this DailyRewards calendar, string name, DailyRewardItem? item = null, string? error = null)
    {
        string?[] buckets =
        [
            calendar.Weekly.FirstOrDefault()?.BucketId, calendar.Monthly.FirstOrDefault()?.BucketId,
            calendar.Monthly.LastOrDefault()?.BucketId
        ];
        Send("rewards", name, [
            ("configuration_id", string.Join(' ', buckets)),
            ("counter_bar_current_step", calendar.MonthlyIndexId),
            ("calnder_current_step", calendar.WeeklyIndexId),
            ("ErrorMessage", error),
            .. (item?.Prizes ?? new Dictionary<string, object?>()).Select(prize => ($"reward_{prize.Key}", (object?)(prize.Value as long? ?? 1L)))]);
    }
}
