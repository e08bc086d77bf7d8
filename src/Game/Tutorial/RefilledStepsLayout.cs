namespace Kestrane.Ombrix;

/// <summary>All the energy there is, for whoever has learned how to build.</summary>
[Asset("refilledStepsTutorial")]
internal sealed class RefilledStepsLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "You're a builder!";
    protected override string ButtonText => "Yay!";
}
