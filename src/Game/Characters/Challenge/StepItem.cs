namespace Kestrane.Ombrix;

/// <summary>One step of an animal's challenge.</summary>
public sealed class StepItem : Component
{
    /// <summary>The place of the price while this step is the current one.</summary>
    [SceneData] internal Transform PurchaseStepButtonPosition = null!;

    /// <summary>
    /// In this order: the step was completed before; it is completed now; a part is being paid; a part was paid; the step isn't
    /// reached yet; it is the current one.
    /// </summary>
    public readonly SceneEvent OnMissionCompletedIdle = new(), OnMissionCompleted = new(), OnMissionProgress = new();
    public readonly SceneEvent OnProgressComplete = new(), OnMissionIncomplete = new(), OnMissionActive = new();
}
