/*
 * Counts matching player actions towards a goal. The constructor copies goal and prizes from the
 * configuration, and takes score and claim from the saved progress. Afterwards TryUpdateScore
 * raises the score, while the definition alone decides which actions match. The claim is a
 * separate flag, which counting doesn't change.
 */
namespace Kestrane.Tolvik;

/// <summary>A mission that counts actions. When the goal is reached, the player can claim the prize.</summary>
public class ActionBasedMission
{
    private readonly string? id;

    public ActionBasedMission(MissionDto mission, IMissionDefinition definition, MissionProgressDto? progress)
    {
        id = mission.id;
        MissionDefinition = definition;
        Goal = mission.effort;
        PrizeBundle = mission.prize_bundle;
        BackupPrizeBundle = mission.backup_prize_bundle;
        Description = mission.description;
        InitializeProgress(progress);
    }

    public IMissionDefinition MissionDefinition { get; }

    public long Score { get; set; }

    public long Goal { get; set; }

    public PrizeBundle PrizeBundle { get; set; }

    public PrizeBundle BackupPrizeBundle { get; set; }

    public bool IsClaimed { get; set; }

    public string? Description { get; set; }

    public PlayerActionType Type => MissionDefinition.Type;

    /// <summary>
    /// With a goal of 0, a mission without progress is completed before any action.
    /// </summary>
    public bool IsCompleted => Score >= Goal;

    public void InitializeProgress(MissionProgressDto? progress)
    {
        Score = progress?.score ?? 0;
        IsClaimed = progress?.is_claimed ?? false;
    }

    /// <summary>Counts the action, up to the goal. Returns false if it doesn't count for the mission.</summary>
    public bool TryUpdateScore(PlayerActionData action)
    {
        if (IsCompleted || !IsMatchingPlayerAction(action))
            return false;

        // Adds only what is missing: with score 8, goal 10 and amount 5, it adds 2, so the score
        // stops at the goal.
        Score += Math.Min(action.Amount, Goal - Score);
        return true;
    }

    public bool IsMatchingPlayerAction(PlayerActionData action) => MissionDefinition.IsMatchingPlayerAction(action);

    public void OnClaimed() => IsClaimed = true;

    /// <summary>
    /// Without a configured id, the definition's text identifies the mission, such as
    /// COLLECT_CARDS_3 for cards of rarity 3.
    /// </summary>
    public virtual string GetUniqueId() => id ?? MissionDefinition.ToString()!;

    public virtual Dictionary<string, object?> ToDictionary() => new(MissionDefinition.ToDictionary())
    {
        ["goal"] = Goal,
        ["is_claimed"] = IsClaimed,
        ["current_points"] = Score,
    };
}
