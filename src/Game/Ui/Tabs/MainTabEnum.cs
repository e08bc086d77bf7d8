namespace Kestrane.Ombrix;

/// <summary>What the tutorial shows on the main tab.</summary>
public enum MainTabEnum
{
    babyStep,
    babyStepEnd,
    babyStepHold,
    babyStepFail,
    babyStepReleasePoint,
    babyStepRelease,
}
