namespace Kestrane.Ombrix;

/// <summary>Gives the player full energy at the end of the tutorial.</summary>
[Asset("refilledStepsTutorial")]
internal sealed class RefilledStepsLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "You're a builder!";
    protected override string ButtonText => "Yay!";
}
