namespace Kestrane.Ombrix;

/// <param name="Id">The mission's unique id.</param>
/// <param name="DynamicImages">The event's pictures, and the mission's own as "mission_collectable_sprite".</param>
/// <param name="Prizes">By currency or item id, including points for the bar.</param>
/// <param name="IsFirstStage">The first stage of the day, before the golden missions.</param>
public sealed record MissionDataViewModel(
    string Id, string? Description, long Score, long Goal, bool IsClaimed, List<Dictionary<string, object?>> DynamicImages,
    Dictionary<string, object?> Prizes, bool IsFirstStage)
{
    public bool CanBeClaimed => !IsClaimed && Score >= Goal;

    /// <summary>The values for the row's own bar.</summary>
    public Dictionary<string, object?> GaeData { get; } = new()
    {
        ["currentMission"] = new Dictionary<string, object?> { ["goal"] = Goal },
        ["dynamicImages"] = DynamicImages,
        ["score"] = Score,
    };
}
