namespace Kestrane.Ombrix;

public enum MainTabEnum
{
    babyStep,
    babyStepEnd,
    babyStepHold,
    babyStepFail,
    babyStepReleasePoint,
    babyStepRelease,
}
