namespace Kestrane.Ombrix;

/// <summary>A part of a step that has several.</summary>
public sealed class MissionPoint : Component
{
    public readonly SceneEvent OnMissionCompleted = new(), OnMissionIncomplete = new(), OnMissionProgress = new();
}
