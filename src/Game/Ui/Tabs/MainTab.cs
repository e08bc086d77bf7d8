namespace Kestrane.Ombrix;

/// <summary>Raises the events that the layout has attached to the tutorial's steps.</summary>
public sealed class MainTab : Component
{
    public readonly SceneEvent OnBabyStep = new(), OnBabyStepEnd = new(), OnBabyStepHold = new();
    public readonly SceneEvent OnBabyStepFail = new(), OnBabyStepReleasePoint = new(), OnBabyStepRelease = new();

    public void Render(MainTabEnum state)
    {
        SceneEvent happening = state switch
        {
            MainTabEnum.babyStep => OnBabyStep,
            MainTabEnum.babyStepEnd => OnBabyStepEnd,
            MainTabEnum.babyStepHold => OnBabyStepHold,
            MainTabEnum.babyStepFail => OnBabyStepFail,
            MainTabEnum.babyStepReleasePoint => OnBabyStepReleasePoint,
            MainTabEnum.babyStepRelease => OnBabyStepRelease,
            _ => throw new ArgumentOutOfRangeException(nameof(state), state, null),
        };
        happening.Raise();
    }
}
