namespace Kestrane.Ombrix;

/// <summary>What a raid has brought home by itself.</summary>
[Asset(ID)]
internal sealed class RaidCutOffLayout : RewardLayout<RewardClaimPopup>
{
    public const string ID = "raidCutOffPopup";

    protected override string Title => "Back from your raid!";
}
