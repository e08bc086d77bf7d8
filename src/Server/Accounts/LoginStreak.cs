namespace Kestrane.Server;

/// <summary>Counts each player's logins, and the days on which there was one.</summary>
internal sealed class LoginStreak(TimeProvider clock) : ILoginStep
{
    private const string FEATURE = "login_days";
    private const int DAYS_COUNTED = 90;

    /// <summary>More than are counted, as some may be days of a wrong clock.</summary>
    private const int DAYS_KEPT = 2 * DAYS_COUNTED;

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        player.Statistics.Add("Sessions", 1);

        int today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber;
        List<int> days = player.Read<List<int>>(FEATURE) ?? [];
        if (days.Contains(today))
            return;

        days.Add(today);
        int inRow = Enumerable.Range(0, days.Count).TakeWhile(ago => days.Contains(today - ago)).Count();

        // The row may be longer than the list.
        player.Statistics["consecutive_login_days"] = inRow == 1 ? 1 : Math.Max(inRow, player.Statistics["consecutive_login_days"] + 1);
        player.Statistics["login_distinct_days_90"] = days.Count(day => today - DAYS_COUNTED < day && day <= today);
        player.Write(FEATURE, days.TakeLast(DAYS_KEPT));
    }
}
