namespace Kestrane.Ombrix;

/// <summary>The player had a turn left when the last game ended.</summary>
[Asset("wheelTurnedAlonePopup")]
internal sealed class WheelTurnedAloneLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "The wheel turned for you!";
}
