namespace Brumedo.Loyalty.Notifications;

public static class LoyaltyNotificationTypes
{
    public const string PointsAccumulated = "POINTS_ACCUMULATED";
    public const string TierUp = "TIER_UP";
    public const string NewMission = "NEW_MISSION";
}
