namespace Kestrane.Ombrix;

/// <summary>All that can be pressed in an event's own scene. It lies below the game's popups, and has a queue of its own.</summary>
public abstract class EventCanvas : Component, INavigateable
{
    [SceneData] internal Popups popUps = null!;

    /// <summary>While it takes no presses, the back key does nothing either.</summary>
    [SceneData] internal CanvasGroup controls = null!;

    /// <summary>The player wants to leave, by the button or the back key.</summary>
    public readonly SceneEvent OnBackClicked = new();

    /// <summary>Opens a popup over the scene. Ends when it has closed, and answers whether by its cross.</summary>
    internal async Task<bool> Ask(PopUp popup)
    {
        bool isByCross = false;
        void Listen(bool isClosed) => isByCross = isClosed;
        popup.OnDeactivateClose += Listen;
        await popUps.OpenAndBlockUntilDeactivated(popup).WaitAsync(UntilDestroyed);
        popup.OnDeactivateClose -= Listen;
        return isByCross;
    }

    public virtual void OnNavigation()
    {
        if (controls.IsInteractable)
            OnBackClicked.Raise();
    }
}
