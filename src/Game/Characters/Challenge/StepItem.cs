namespace Kestrane.Ombrix;

/// <summary>One step of the way to an animal.</summary>
public sealed class StepItem : Component
{
    /// <summary>Where the price stands while this step is the next one.</summary>
    [SceneData] internal Transform PurchaseStepButtonPosition = null!;

    /// <summary>It was done before, it is done now, a part of it is being paid or was paid, it comes later, it is the next one.</summary>
    public readonly SceneEvent OnMissionCompletedIdle = new(), OnMissionCompleted = new(), OnMissionProgress = new();
    public readonly SceneEvent OnProgressComplete = new(), OnMissionIncomplete = new(), OnMissionActive = new();
}
