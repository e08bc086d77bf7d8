using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A feature that a full unlock bar opens. Every manager that implements it is found. From which level on the feature runs is its own affair: here it
/// opens before the player's eyes.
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

    /// <summary>The feature has read its data from the server, and may know its level now.</summary>
    event Action? OnInitComplete;

    /// <summary>The bar is full: what leads to the feature keeps its padlock until <see cref="Unlock"/>, so that the player sees it open.</summary>
    void KeepLocked()
    {
    }

    /// <summary>Opens the feature. Called when the board is in front and no popup is open.</summary>
    Task Unlock();

    /// <summary>Fills the popup that introduces the feature; the caller opens it.</summary>
    Task<PopUp?> RenderIntroPopup() => Task.FromResult<PopUp?>(null);
}
