namespace Kestrane.Server;

/// <summary>Counts each player's logins, and the days on which there was one.</summary>
internal sealed class LoginStreak(TimeProvider clock) : ILoginStep
{
    private const string FEATURE = "login_days";
    private const int DAYS_COUNTED = 90;

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        player.Statistics.Add("Sessions", 1);

        int today = ServerTime.DayOf(clock.GetUtcNow()).DayNumber;
        List<int> days = player.Read<List<int>>(FEATURE) ?? [];
        if (days.Contains(today))
            return;

        player.Statistics["consecutive_login_days"] = days.Contains(today - 1) ? player.Statistics["consecutive_login_days"] + 1 : 1;
        days.RemoveAll(day => day <= today - DAYS_COUNTED);
        days.Add(today);
        player.Statistics["login_distinct_days_90"] = days.Count;
        player.Write(FEATURE, days);
    }
}
