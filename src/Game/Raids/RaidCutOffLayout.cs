namespace Kestrane.Ombrix;

/// <summary>Shows the coins of a raid that was cut off.</summary>
[Asset(ID)]
internal sealed class RaidCutOffLayout : RewardLayout<RewardClaimPopup>
{
    public const string ID = "raidCutOffPopup";

    protected override string Title => "Back from your raid!";
}
