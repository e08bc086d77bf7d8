namespace Kestrane.Ombrix;

/// <summary>One mission as its row shows it.</summary>
/// <param name="Id">Known to the server too.</param>
/// <param name="DynamicImages">The event's, and the mission's own as "mission_collectable_sprite".</param>
/// <param name="Prizes">By their ids, points for the bar among them.</param>
/// <param name="IsFirstStage">The day is still young: no golden missions yet.</param>
public sealed record MissionDataViewModel(
    string Id, string? Description, long Score, long Goal, bool IsClaimed, List<Dictionary<string, object?>> DynamicImages,
    Dictionary<string, object?> Prizes, bool IsFirstStage)
{
    public bool CanBeClaimed => !IsClaimed && Score >= Goal;

    /// <summary>For the row's own bar.</summary>
    public Dictionary<string, object?> GaeData { get; } = new()
    {
        ["currentMission"] = new Dictionary<string, object?> { ["goal"] = Goal },
        ["dynamicImages"] = DynamicImages,
        ["score"] = Score,
    };
}
