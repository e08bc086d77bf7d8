using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the points that the player gets for a purchase. The server has credited them already.</summary>
internal sealed class LoyaltyPrizeManager(
    LoyaltyModel model, LoyaltyManager loyaltyManager, LoyaltyViewManager view, LoyaltyFTUEManager introduction,
    LoyaltyAnalyticsHandler analytics, GameHost host)
{
    /// <summary>The last grant. The next one starts when it has ended.</summary>
    private Task granting = Task.CompletedTask;

    /// <summary>Completes when the points were shown. Never fails, because a purchase waits for it.</summary>
    /// <param name="origin">The place from which the points fly.</param>
    public Task Grant(LoyaltyReward reward, Transform? origin) => granting = GrantAfter(granting, reward, origin);

    /// <summary>Whether a popup will announce the points.</summary>
    public bool WillShowPopup(LoyaltyReward reward) =>
        !reward.IsEmpty() && model is { IsOpen: true, IsFTUECompleted: true, IsNeedToShowPopup: true };

    private async Task GrantAfter(Task others, LoyaltyReward reward, Transform? origin)
    {
        await others;
        try
        {
            if (!model.IsFeatureEnabled || reward.IsEmpty())
                return;

            if (model.IsFTUECompleted)
                await GrantPrize(reward, origin);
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

    private async Task GrantPrize(LoyaltyReward reward, Transform? origin)
    {
        analytics.TrackPointsGranted(reward);
        if (model.IsNeedToShowPopup)
            await view.OpenPrizePopup(reward.loyalty_points, reward.redeem_points);
        await view.Fly(new Dictionary<string, long>
        {
            [Currencies.LOYALTY_POINTS] = reward.loyalty_points,
            [Currencies.REDEEM_POINTS] = reward.redeem_points
        }, origin);
    }
}
