namespace Kestrane.Ombrix;

/// <summary>What a finished island gives.</summary>
[Asset("islandReward")]
internal sealed class IslandRewardLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Island complete!";
}
