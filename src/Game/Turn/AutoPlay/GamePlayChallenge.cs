using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>
/// A score with a goal. When the goal is reached, the player can use the reward for some time, and then the score starts again at 0. The settings
/// come from the server; the score is stored on the device.
/// </summary>
public sealed class GamePlayChallenge
{
    private const string ScoreKey = "Score";
    private const string DateKey = "Date";

    private Preferences preferences = null!;
    private TimeProvider time = null!;

    /// <summary>Raised when the time for the reward is over, or the reward was used up.</summary>
    public event Action? OnTimerComplete;

    public string ChallengeKey { get; init; } = "";
    public int Score { get; set; }
    public int Goal { get; init; }

    /// <summary>The seconds for which the score stays full.</summary>
    public int Time { get; init; }

    /// <summary>The speeds of the first rounds, in order. The last one applies to all later rounds.</summary>
    public List<float> SpeedArr { get; init; } = [];
    public int StartingLevel { get; init; }

    /// <summary>Whether the score is kept when the game ends.</summary>
    public bool UsePlayerPrefs { get; init; }

    private string Now => time.GetUtcNow().Ticks.ToString(CultureInfo.InvariantCulture);

    public void Init(Preferences preferences, TimeProvider time)
    {
        this.preferences = preferences;
        this.time = time;
        if (!UsePlayerPrefs)
            return;

        // The goal may be lower than it was when the player reached this score. Its time begins now.
        Score = Math.Min(preferences.GetInt(ChallengeKey + ScoreKey), Goal);
        if (Score > 0 && IsFull() && preferences.GetText(ChallengeKey + DateKey) == "")
            Store(Now);
    }

    public void Increase(int amount)
    {
        Score += amount;
        if (UsePlayerPrefs)
            Store(IsFull() ? Now : null);
    }

    public bool IsFull() => Goal == Score;

    public void Reset()
    {
        Score = 0;
        if (!UsePlayerPrefs)
            return;

        Store("");
        OnTimerComplete.Raise();
    }

    /// <summary>Returns the seconds for which the score stays full; 0 if it isn't full. Resets the score when they are over.</summary>
    public int GetTimeLeft()
    {
        string date = preferences.GetText(ChallengeKey + DateKey);
        if (date == "")
            return 0;

        // An unreadable time counts as long ago.
        _ = long.TryParse(date, NumberStyles.None, CultureInfo.InvariantCulture, out long ticks);
        long elapsed = (time.GetUtcNow().Ticks - ticks) / TimeSpan.TicksPerSecond;
        int left = (int)Math.Clamp(Time - elapsed, 0, Time);
        if (left < 1)
            Reset();

        return left;
    }

    /// <param name="date">When the score became full; null keeps the stored time.</param>
    private void Store(string? date)
    {
        preferences.SetInt(ChallengeKey + ScoreKey, Score);
        if (date != null)
            preferences.SetText(ChallengeKey + DateKey, date);

        preferences.Save();
    }
}
