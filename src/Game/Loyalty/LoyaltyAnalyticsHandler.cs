using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports which views of the program the player sees, each time with their tier and points.</summary>
internal sealed class LoyaltyAnalyticsHandler(LoyaltyModel model)
{
    public const string NAME_ENTRY_POPUP = "entry_popup", NAME_INFO_POPUP = "info_popup", NAME_PRIZE_POPUP = "points_granted_popup";

    private const string TABLE_NAME = "loyalty";

    /// <param name="source">The reason for which the popup has opened, if there are several.</param>
    public void TrackPopupOpened(string name, string? source = null) => SendEvent("popup_opened", ("name", name), ("source", source));
    public void TrackPopupClosed(string name) => SendEvent("popup_closed", ("name", name));
    public void TrackBadgeClicked() => SendEvent("badge_clicked");
    public void TrackPointsGranted(LoyaltyReward reward) => SendEvent("points_granted", ("reward", Json.Write(reward)));

    private void SendEvent(string name, params IEnumerable<(string, object?)> details) => Send(TABLE_NAME, name,
    [
        ("locked", model.IsLocked), ("ftue_completed", model.IsFTUECompleted), ("loyalty_tier", model.Status.CurrentTierLevel),
        ("loyalty_points_amount", model.Status.StatusCredits), ("redeem_points_amount", model.Status.RedeemPoints),
        ("notification_count", model.NotificationCount), ("prize_granted_popup_enabled", model.IsNeedToShowPopup), .. details
    ]);
}
