namespace Kestrane.Ombrix;

/// <summary>One step of an animal's challenge.</summary>
public sealed class StepItem : Component
{
    /// <summary>Where the price is shown while this step is the current one.</summary>
    [SceneData] internal Transform PurchaseStepButtonPosition = null!;

    /// <summary>In this order: completed before, completed now, a part is being paid or was paid, not reached yet, the current step.</summary>
    public readonly SceneEvent OnMissionCompletedIdle = new(), OnMissionCompleted = new(), OnMissionProgress = new();
    public readonly SceneEvent OnProgressComplete = new(), OnMissionIncomplete = new(), OnMissionActive = new();
}
