using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The owner of one timed event, as <see cref="LiveopsManager"/> drives it. Derive from <see cref="TimedEvent{T}"/>.</summary>
public interface ILiveopsManager
{
    /// <summary>The name by which the server knows the event.</summary>
    string LiveopsID { get; }

    /// <summary>While false, the server is asked for the event every minute.</summary>
    bool IsConfigFetched { get; }
    bool IsEventActive { get; }

    /// <summary>Another phase follows this one.</summary>
    bool IsConsecutive { get; }

    /// <summary>Ends when the latest request for this event has been answered, or has failed.</summary>
    TaskCompletionSource<bool>? FetchTask { get; set; }

    /// <summary>Takes over the server's answer without starting the event.</summary>
    Task Init(LiveopsConfig config, UserLiveopEvent e);
    Task InitNextPhase(LiveopsConfig config, UserLiveopEvent e);

    /// <summary>Takes over the points that the server has counted in the present run. Their prizes are in its balances.</summary>
    Task CatchUp(LiveopsConfig config, UserLiveopEvent e);

    /// <summary>Starts an event that arrived while the player was playing.</summary>
    void Activate(bool activateFromTrigger);

    /// <param name="unlockManagerIsActive">The next level's present is counted on the island.</param>
    void LevelChanged(bool unlockManagerIsActive);

    /// <summary>Corrects the countdowns after the app was in the background.</summary>
    void UpdateTimer(DateTime serverTime);

    /// <summary>Whether a waiting event begins at that moment.</summary>
    bool TriggersArePropertiesMet(string eventType, Dictionary<string, object?> properties);
}
