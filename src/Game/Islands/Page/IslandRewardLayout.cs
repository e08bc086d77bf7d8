namespace Kestrane.Ombrix;

/// <summary>What a finished island gives.</summary>
[Asset("islandReward")]
internal sealed class IslandRewardLayout : PopupLayout<RewardClaimPopup>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, RewardClaimPopup popup)
    {
        panel.Ribbon("Island complete!");
        panel.Hero("trophy");
        popup.prizepanel = panel.Add(new BuildingRewardsLayout());
        popup.claim = panel.MainButton("Collect", Look.Green);
        popup.OnClaimClick.Add(popup.Close);
    }
}
