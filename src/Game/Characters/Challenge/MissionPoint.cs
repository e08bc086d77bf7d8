namespace Kestrane.Ombrix;

/// <summary>A point for one part of a step.</summary>
public sealed class MissionPoint : Component
{
    public readonly SceneEvent OnMissionCompleted = new(), OnMissionIncomplete = new(), OnMissionProgress = new();
}
