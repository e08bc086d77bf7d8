using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows points that have come with a purchase. The server has booked them already.</summary>
internal sealed class LoyaltyPrizeManager(
    LoyaltyModel model, LoyaltyManager loyaltyManager, LoyaltyViewManager view, LoyaltyFTUEManager introduction,
    LoyaltyAnalyticsHandler analytics, GameHost host)
{
    public const string LOYALTY_POINTS_CURRENCY = "LP", REDEEM_POINTS_CURRENCY = "RP";

    /// <summary>One grant after the other.</summary>
    private Task granting = Task.CompletedTask;

    /// <summary>Ends when the player has seen them, and never fails: a purchase waits for it.</summary>
    public Task Grant(LoyaltyReward reward) => granting = GrantAfter(granting, reward);

    /// <summary>Whether a popup will tell of them.</summary>
    public bool WillShowPopup(LoyaltyReward reward) =>
        !reward.IsEmpty() && model is { IsOpen: true, IsFTUECompleted: true, IsNeedToShowPopup: true };

    private async Task GrantAfter(Task others, LoyaltyReward reward)
    {
        await others;
        try
        {
            if (!model.IsFeatureEnabled || reward.IsEmpty())
                return;

            if (model.IsFTUECompleted)
                await GrantPrize(reward);
            else
                introduction.RequestStart(LoyaltyFTUEManager.SOURCE_AFTER_PURCHASE);
            loyaltyManager.RefreshStatusAndNotifications();
        }
        catch (Exception failure)
        {
            LoyaltyTelemetryHandler.SendErrorEvent(LoyaltyTelemetryHandler.PRIZE_RECEIVED_ERROR, failure);
            host.Note($"Points of the loyalty program can't be shown: {failure.Message}");
        }
    }

    private async Task GrantPrize(LoyaltyReward reward)
    {
        analytics.TrackPointsGranted(reward);
        if (model.IsNeedToShowPopup)
            await view.OpenPrizePopup(reward.loyalty_points, reward.redeem_points);
        await view.Fly(new Dictionary<string, long>
        {
            [LOYALTY_POINTS_CURRENCY] = reward.loyalty_points,
            [REDEEM_POINTS_CURRENCY] = reward.redeem_points
        });
    }
}
