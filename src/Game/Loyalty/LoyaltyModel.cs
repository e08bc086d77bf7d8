using Brumedo.Loyalty.Status;

namespace Kestrane.Tarnhold;

/// <summary>The player's status in the loyalty program, as far as the game knows it.</summary>
internal sealed class LoyaltyModel
{
    /// <summary>Whether the program has answered. False before that, and for the rest of the run after a failure.</summary>
    public bool IsFeatureEnabled { get; set; }

    /// <summary>Whether the player's level is high enough to see the program.</summary>
    public bool IsAvailable { get; set; }

    /// <summary>Whether the program is visible but not open to the player yet.</summary>
    public bool IsLocked { get; set; }

    /// <summary>Whether the player has seen the introduction.</summary>
    public bool IsFTUECompleted { get; set; }

    /// <summary>Whether a popup announces each grant of points.</summary>
    public bool IsNeedToShowPopup { get; set; }
    public LoyaltyStatusInfo Status { get; set; } = LoyaltyStatusInfo.Empty;

    /// <summary>The number of unread messages.</summary>
    public int NotificationCount { get; set; }
    public List<Dictionary<string, object?>>? DynamicImages { get; set; }

    public bool IsOpen => IsFeatureEnabled && IsAvailable && !IsLocked;

    public event Action? OnStatusChanged, OnNotificationCountChanged;
    public event Action<LoyaltyAvailabilityChangeReason>? OnAvailabilityUpdated;

    public void TellStatus() => OnStatusChanged.Raise();
    public void TellNotificationCount() => OnNotificationCountChanged.Raise();
    public void TellAvailability(LoyaltyAvailabilityChangeReason reason) => OnAvailabilityUpdated?.Invoke(reason);
}

internal enum LoyaltyAvailabilityChangeReason
{
    None,
    Purchase,
    LevelUp
}
