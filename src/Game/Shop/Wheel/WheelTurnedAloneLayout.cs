namespace Kestrane.Ombrix;

/// <summary>Shows the prize of a turn that the player hadn't used when the last game ended.</summary>
[Asset("wheelTurnedAlonePopup")]
internal sealed class WheelTurnedAloneLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "The wheel turned for you!";
}
