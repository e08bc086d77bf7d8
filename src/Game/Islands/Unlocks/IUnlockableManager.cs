using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A feature that a full unlock bar opens. Every manager that implements it is found. From which level on the feature runs is its own affair: here it
/// opens before the player's eyes.
/// </summary>
public interface IUnlockableManager
{
    /// <summary>What the bar's levels call it. Several may share a name: the one that runs opens.</summary>
    UnlockId UnlockId { get; }

    /// <summary>Under which the device remembers, with 1, that it has opened.</summary>
    string UnlockPlayerPrefsKey { get; }

    /// <summary>The level from which it is open also without the bar. Nothing while the feature doesn't know it.</summary>
    int? StartingLevelAvailable { get; }

    /// <summary>It can be shown now.</summary>
    bool IsEventActive { get; }

    /// <summary>There is still something to be told of it.</summary>
    bool HasIntroPopup => false;

    /// <summary>The feature has heard from the server, and may know its level now.</summary>
    event Action? OnInitComplete;

    /// <summary>The bar is full: what leads to the feature keeps its padlock until <see cref="Unlock"/>, so that the player sees it open.</summary>
    void KeepLocked()
    {
    }

    /// <summary>Opens it. The board is in front, and no popup is open.</summary>
    Task Unlock();

    /// <summary>Filled, but not opened.</summary>
    Task<PopUp?> RenderIntroPopup() => Task.FromResult<PopUp?>(null);
}
