using System.Globalization;

namespace Kestrane.Tolvik;

/// <summary>Level, statistics and the counters of challenges.</summary>
public sealed partial class Player
{
    private const string MISSION_LEVEL_END = "level_end";
    private const string MISSION_INVITE_FRIENDS = "friends_joined";

    private bool isInValidatedTutorial;

    /// <summary>Set while the server doesn't know the new level. Until then it still values coins by the old one.</summary>
    private int? levelOfServer;

    public SceneEvent OnLevelChanged { get; } = new();

    public event Action<bool>? OnValidatedTutorialStatusChanged;
    public event Action? OnAlbumCompletedStatisticUpdated;
    public event Action? OnJokerCardReceived;

    /// <summary>Adds to a challenge's counter: key, amount, and the value at which a new counter starts.</summary>
    public Action<string, int, int> OnMissionUpdate;

    public Dictionary<string, int> statistics { get; } = [];

    /// <summary>Null until the player is loaded.</summary>
    public Dictionary<string, int>? missions { get; private set; }

    /// <summary>The level is the island that is being built.</summary>
    public int Level { get; private set; }

    public bool IsInValidatedTutorial => isInValidatedTutorial && !isLiteMode;

    public bool IsLevelSaved => levelOfServer == null;

    public int GetLevel() => Level;

    /// <summary>The level by which coin values and multipliers are calculated.</summary>
    public int GetLevelForMultiplier() => isLiteMode ? 1 : levelOfServer ?? Level;

    public void StealGameFound() => statistics["steal_count"]++;
    public void AttackGameFound() => statistics["attack_count"]++;

    public void JokerCardReceived()
    {
        statistics["joker_count"] = statistics.GetValueOrDefault("joker_count") + 1;
        OnJokerCardReceived.Raise();
    }

    public void OnAlbumCompleted()
    {
        statistics["albums_completed"]++;
        OnAlbumCompletedStatisticUpdated.Raise();
    }

    public string GetStatisticForAnalytics(string name) =>
        statistics.GetValueOrDefault(name).ToString(CultureInfo.InvariantCulture);

    public void UpdateMission(string key, int update, int initialValue)
    {
        if (missions is null)
            throw new InvalidOperationException($"The counter {key} can't change before the player is loaded.");

        missions[key] = missions.GetValueOrDefault(key, initialValue) + update;
    }

    /// <summary>Ends the tutorial, and has the server save what the player has won in it.</summary>
    /// <param name="steps">The player's total from now on.</param>
    public async Task CompleteTutorial(string inviteSenderId, long steps)
    {
        await client.CompleteTutorial(GetCoins(), GetGems(), inviteSenderId, facebook.IsLoggedIn);
        GiveSteps(steps - GetSteps());
        IsInTutorial = false;
        host.Preferences.SetInt(SELECT_AVATAR_AND_NAME_STATE_KEY, (int)SelectAvatarAndNameState.InProgress);
        OnIsInTutorialChange.Raise(false);
    }

    public void ValidatedTutorialStatusChanged(bool isRunning) => OnValidatedTutorialStatusChanged.Raise(isRunning);

    /// <summary>Raises the level here, then on the server. If the server fails, the level stays raised here.</summary>
    public async Task SetLevel(int level)
    {
        levelOfServer ??= Level;
        Level = level;
        OnLevelChanged.Raise();
        await client.UpdateLevel(level, islandCollectionId);
        levelOfServer = null;
        UpdateMission(MISSION_LEVEL_END, 1, level - 1);
    }
}
