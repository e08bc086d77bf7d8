using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The owner of one timed event, as <see cref="LiveopsManager"/> drives it. Derive from <see cref="TimedEvent{T}"/>.</summary>
public interface ILiveopsManager
{
    /// <summary>The name by which the server knows the event.</summary>
    string LiveopsID { get; }

    /// <summary>Until then the event is asked for every minute.</summary>
    bool IsConfigFetched { get; }
    bool IsEventActive { get; }

    /// <summary>It goes on with another phase.</summary>
    bool IsConsecutive { get; }

    /// <summary>Ends when the latest question for this event has been answered, or has failed.</summary>
    TaskCompletionSource<bool>? FetchTask { get; set; }

    /// <summary>Takes over what the server has answered. Nothing begins yet.</summary>
    Task Init(LiveopsConfig config, UserLiveopEvent e);
    Task InitNextPhase(LiveopsConfig config, UserLiveopEvent e);

    /// <summary>It has come while the player plays.</summary>
    void Activate(bool activateFromTrigger);

    /// <param name="unlockManagerIsActive">The next level's present is counted on the island.</param>
    void LevelChanged(bool unlockManagerIsActive);

    /// <summary>The player has been away, and the countdowns with them.</summary>
    void UpdateTimer(DateTime serverTime);

    /// <summary>Whether a waiting event begins at that moment.</summary>
    bool TriggersArePropertiesMet(string eventType, Dictionary<string, object?> properties);
}
