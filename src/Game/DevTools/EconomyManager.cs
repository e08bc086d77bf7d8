/*
 * Counts score, gems and miles in fields, and keeps the high score, the totals, the level and its
 * miles in the preferences. Only the score passes from one to the other by itself, when it beats
 * the high score; callers add gems and miles to the totals themselves. The first instance becomes
 * the shared one.
 */
namespace Kestrane.Ombrix;

/// <summary>Keeps a score, gems, miles and a level for game prototypes. There is one instance for all scenes.</summary>
public sealed class EconomyManager : Component
{
    private const string HIGH_SCORE = "_highScore", TOTAL_GEMS = "_totalGems", TOTAL_MILES = "_totalMiles", LEVEL = "_level";
    private const string CURRENT_LEVEL_MILES = "_currentLevelMiles";

    private int score, gems, miles;
    private bool hasNewBest;

    public static EconomyManager? instance { get; private set; }

    public int GetScore() => score;
    public int GetHighScore() => Host.Preferences.GetInt(HIGH_SCORE);
    public int GetGems() => gems;
    public int GetTotalGems() => Host.Preferences.GetInt(TOTAL_GEMS);
    public int GetLevel() => Host.Preferences.GetInt(LEVEL);
    public int GetMiles() => miles;
    public int GetTotalMiles() => Host.Preferences.GetInt(TOTAL_MILES);
    public int GetCurrentLevelMiles() => Host.Preferences.GetInt(CURRENT_LEVEL_MILES);

    public void AddScore(int score = 1)
    {
        this.score += score;
        // Reaching the high score exactly isn't a new best. Once set, the flag stays until
        // ResetScore.
        if (this.score > GetHighScore())
        {
            hasNewBest = true;
            SetBestScore();
        }
    }

    public void ResetScore() => (score, hasNewBest) = (0, false);

    /// <summary>
    /// Takes the larger value, so a call with a low score can't reduce the record.
    /// </summary>
    public void SetBestScore() => Keep(HIGH_SCORE, Math.Max(score, GetHighScore()));

    public bool HasNewBest()
    {
        Host.Note($"{hasNewBest}");
        return hasNewBest;
    }

    public void AddGems(int gems = 1) => this.gems += gems;
    public void ResetGems() => gems = 0;
    public void AddToTotalGems(int gems) => Keep(TOTAL_GEMS, GetTotalGems() + gems);

    /// <summary>The total can become negative.</summary>
    public void RemoveFromtotalGems(int gems) => AddToTotalGems(-gems);

    public void AddLevel() => Keep(LEVEL, GetLevel() + 1);

    public void AddMiles(int miles) => this.miles += miles;
    public void AddToTotalMiles(int miles) => Keep(TOTAL_MILES, GetTotalMiles() + miles);
    public void AddCurrentLevelMiles(int miles) => Keep(CURRENT_LEVEL_MILES, GetCurrentLevelMiles() + miles);
    public void ResetCurrentLevelMiles() => Keep(CURRENT_LEVEL_MILES, 0);

    public override void Created()
    {
        // A later scene can bring its own copy. It removes its whole scene object, and the first
        // instance keeps its counts.
        if (instance.Exists())
        {
            SceneObject.Destroy();
            return;
        }

        instance = this;
        SceneObject.SurviveSceneLoads();
    }

    public override void Destroyed()
    {
        // A removed copy must not clear the reference to the instance that stays.
        if (instance == this)
            instance = null;
    }

    /// <summary>
    /// Saves at once, so each change of a stored value costs a save.
    /// </summary>
    private void Keep(string key, int value)
    {
        Host.Preferences.SetInt(key, value);
        Host.Preferences.Save();
    }
}
