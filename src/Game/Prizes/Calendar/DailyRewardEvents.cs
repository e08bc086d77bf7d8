using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>What is reported of the calendar.</summary>
internal static class DailyRewardEvents
{
    /// <param name="item">What it is about, if it is about one present.</param>
    public static void SendEvent(this DailyRewards calendar, string name, DailyRewardItem? item = null, string error = "")
    {
        string?[] buckets =
        [
            calendar.Weekly.FirstOrDefault()?.BucketId, calendar.Monthly.FirstOrDefault()?.BucketId,
            calendar.Monthly.LastOrDefault()?.BucketId
        ];
        var payload = new Dictionary<string, string>
        {
            ["table"] = "rewards",
            ["event"] = name,
            ["configuration_id"] = string.Join(' ', buckets),
            ["counter_bar_current_step"] = calendar.MonthlyIndexId.ToString(CultureInfo.InvariantCulture),
            ["calnder_current_step"] = calendar.WeeklyIndexId.ToString(CultureInfo.InvariantCulture)
        };
        foreach ((string key, object? value) in item?.Prizes ?? new Dictionary<string, object?>())
            payload["reward_" + key] = value is long amount ? amount.ToString(CultureInfo.InvariantCulture) : "1";
        if (error.Length > 0)
            payload["ErrorMessage"] = error;
        Tarnhold.EventsManager.Instance.SendEvent(payload);
    }
}
