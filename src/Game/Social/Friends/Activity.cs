/*
 * Chooses one line of text about a player's presence: made-up players come first, then those
 * online, then the time since logout in its largest whole unit.
 */
using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Describes when another player was last online.</summary>
public static class Activity
{
    /// <summary>Shown for the game's own islanders, who are no real players.</summary>
    private const string MADE_UP = "Lives in the game";

    private const string ACTIVE_NOW = "Active Now", MORE_THAN_30_DAYS = "Active more than 30 days ago";
    /// <summary>
    /// A span of 30 days still gives "Active 30 days ago"; from 31 days on, the fixed text is used.
    /// </summary>
    private const int LONG_AGO = 31;

    public static string Describe(OtherPlayerInfo other, DateTime now) =>
        other.IsMadeUp ? MADE_UP : GetPlayerOnlineStatusMessage(other.IsOnline, other.LogoutTime, now);

    public static string GetPlayerOnlineStatusMessage(bool isOnline, DateTime logoutTime, DateTime now)
    {
        if (isOnline)
            return ACTIVE_NOW;

        // The order of the cases matters, as each relies on the larger units being zero or less. A
        // span of 20 seconds, or a logout time later than now, becomes "Active 1 minute ago".
        return (now - logoutTime) switch
        {
            { Days: >= LONG_AGO } => MORE_THAN_30_DAYS,
            { Days: > 0 and int days } => Write(days, "day"),
            { Hours: > 0 and int hours } => Write(hours, "hour"),
            { Minutes: int minutes } => Write(Math.Max(1, minutes), "minute"),
        };
    }

    private static string Write(int count, string unit) =>
        string.Create(CultureInfo.InvariantCulture, $"Active {count} {unit}{(count == 1 ? "" : "s")} ago");
}
