using Brumedo.Loyalty.Status;

namespace Kestrane.Tarnhold;

/// <summary>What the game knows of the player's place in the loyalty program.</summary>
internal sealed class LoyaltyModel
{
    /// <summary>The program answers. Off until it has, and for the rest of the run after a failure.</summary>
    public bool IsFeatureEnabled { get; set; }

    /// <summary>The player has come so far that she may see it.</summary>
    public bool IsAvailable { get; set; }

    /// <summary>She may see it, and no more.</summary>
    public bool IsLocked { get; set; }

    /// <summary>She has been shown the program.</summary>
    public bool IsFTUECompleted { get; set; }

    /// <summary>A popup tells of each grant of points.</summary>
    public bool IsNeedToShowPopup { get; set; }
    public LoyaltyStatusInfo Status { get; set; } = LoyaltyStatusInfo.Empty;

    /// <summary>That she hasn't read.</summary>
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
