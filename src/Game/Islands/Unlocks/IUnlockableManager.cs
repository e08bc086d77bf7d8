using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A feature that a full unlock bar opens. All managers that implement this interface are found automatically. The level from which the feature
/// runs doesn't depend on the bar, which only shows the player how it opens.
/// </summary>
public interface IUnlockableManager
{
    /// <summary>The feature's id in the bar's levels. Several features may share one; the one that is running opens.</summary>
    UnlockId UnlockId { get; }

    /// <summary>The key under which the device stores 1 once the feature was opened.</summary>
    string UnlockPlayerPrefsKey { get; }

    /// <summary>The level from which the feature is open even without the bar. Null until the feature knows it.</summary>
    int? StartingLevelAvailable { get; }

    /// <summary>Whether the feature can be shown now.</summary>
    bool IsEventActive { get; }

    /// <summary>Whether the popup that introduces the feature still has to be shown.</summary>
    bool HasIntroPopup => false;

    /// <summary>Raised when the feature has read its data from the server, and may know its level.</summary>
    event Action? OnInitComplete;

    /// <summary>
    /// Called when the bar is full. The feature's button keeps its padlock until <see cref="Unlock"/>, so that the player sees how it opens.
    /// </summary>
    void KeepLocked()
    {
    }

    /// <summary>Opens the feature. Called when the board is in front and no popup is open.</summary>
    Task Unlock();

    /// <summary>Fills the popup that introduces the feature; the caller opens it.</summary>
    Task<PopUp?> RenderIntroPopup() => Task.FromResult<PopUp?>(null);
}
