namespace Kestrane.Ombrix;

[Asset("islandReward")]
internal sealed class IslandRewardLayout : RewardLayout<RewardClaimPopup>
{
    /// <summary>The seconds in which the prizes reach their counters, before the next popup covers them.</summary>
    private const float SECONDS_TO_ARRIVE = 1.6f;

    protected override string Title => "Island complete!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup)
    {
        popup.afterCloseDelay = SECONDS_TO_ARRIVE;
        stage.Text("A good start for your next island!", Look.Hint);
    }
}
