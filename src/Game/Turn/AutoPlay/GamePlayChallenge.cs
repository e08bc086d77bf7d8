using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>
/// A score with a goal. Once it is reached, the player has some time to use what it gives, and then begins anew. The settings
/// come from the backend, the score stays on the device.
/// </summary>
public sealed class GamePlayChallenge
{
    private const string ScoreKey = "Score";
    private const string DateKey = "Date";

    private Preferences preferences = null!;
    private TimeProvider time = null!;

    /// <summary>The time to use it is over, or it was used up.</summary>
    public event Action? OnTimerComplete;

    public string ChallengeKey { get; init; } = "";
    public int Score { get; set; }
    public int Goal { get; init; }

    /// <summary>Seconds that it stays full.</summary>
    public int Time { get; init; }

    /// <summary>Speeds of the first rounds, one after the other; the last one stays.</summary>
    public List<float> SpeedArr { get; init; } = [];
    public int StartingLevel { get; init; }

    /// <summary>Whether the score outlasts the end of the game.</summary>
    public bool UsePlayerPrefs { get; init; }

    public void Init(Preferences preferences, TimeProvider time)
    {
        this.preferences = preferences;
        this.time = time;
        if (UsePlayerPrefs)
            Score = preferences.GetInt(ChallengeKey + ScoreKey);
    }

    public void Increase(int amount)
    {
        Score += amount;
        if (UsePlayerPrefs)
            Store(IsFull() ? time.GetUtcNow().Ticks.ToString(CultureInfo.InvariantCulture) : null);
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

    /// <summary>Seconds that it stays full; 0 before. Resets it when they are over.</summary>
    public int GetTimeLeft()
    {
        string date = preferences.GetText(ChallengeKey + DateKey);
        if (date == "")
            return 0;

        // What can't be read is treated as long ago.
        _ = long.TryParse(date, NumberStyles.None, CultureInfo.InvariantCulture, out long ticks);
        long elapsed = (time.GetUtcNow().Ticks - ticks) / TimeSpan.TicksPerSecond;
        int left = (int)Math.Clamp(Time - elapsed, 0, Time);
        if (left < 1)
            Reset();

        return left;
    }

    /// <param name="date">When it became full; null leaves what is stored.</param>
    private void Store(string? date)
    {
        preferences.SetInt(ChallengeKey + ScoreKey, Score);
        if (date != null)
            preferences.SetText(ChallengeKey + DateKey, date);

        preferences.Save();
    }
}
