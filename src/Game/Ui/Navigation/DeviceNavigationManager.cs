using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>
/// Passes the back key to what lies on top: a popup, the menu, a scene's canvas, or the game itself. Classes that open such elements
/// register as handlers and report them. What was opened last may lie behind others, or on a page that the player has left.
/// </summary>
public sealed class DeviceNavigationManager : IDisposable
{
    /// <summary>Presses within this many seconds of the last one are ignored.</summary>
    private const float INPUT_DELAY = 0.25f;

    private readonly GameHost host;

    /// <summary>The open elements, the latest last.</summary>
    private readonly List<INavigateable> navigationStack = [];
    private readonly List<INavigationHandler> navigationHandlers = [];
    private TransitionManager? transitionManager;
    private double nextPress;

    /// <summary>A scene is being loaded or unloaded, so the back key is ignored.</summary>
    private bool hasOnGoingBlockerAction;

    public DeviceNavigationManager(GameHost host) => this.host = host;

    /// <summary>Starts to listen to the back key.</summary>
    public void Init() => host.Input.OnBack += OnBack;

    public void OnSceneLoaded(TransitionManager transitions)
    {
        StopFollowingTransitions();
        transitionManager = transitions;
        transitions.OnBeginSceneLoad += Block;
        transitions.OnEndSceneLoad += Unblock;
        transitions.OnBeginSceneUnload += Block;
        transitions.OnEndSceneUnload += Unblock;
        transitions.OnSceneLoadFail += Unblock;
    }

    public void AddNavigationHandler(INavigationHandler handler)
    {
        handler.OnPushNavigateable += OnPushNavigateable;
        handler.OnPopNavigateable += OnPopNavigateable;
        navigationHandlers.Add(handler);
    }

    public void RemoveNavigationHandler(INavigationHandler handler)
    {
        handler.OnPushNavigateable -= OnPushNavigateable;
        handler.OnPopNavigateable -= OnPopNavigateable;
        navigationHandlers.Remove(handler);
    }

    public bool ContainsHandler(INavigationHandler handler) => navigationHandlers.Contains(handler);

    public void OnPushNavigateable(INavigateable navigateable) => navigationStack.Add(navigateable);

    /// <summary>The element may lie below others, as messages close by themselves. Those stay open.</summary>
    public void OnPopNavigateable(INavigateable navigateable)
    {
        int place = navigationStack.LastIndexOf(navigateable);
        if (place >= 0)
            navigationStack.RemoveAt(place);
    }

    public void Dispose()
    {
        host.Input.OnBack -= OnBack;
        StopFollowingTransitions();
        foreach (INavigationHandler handler in navigationHandlers.ToArray())
            RemoveNavigationHandler(handler);
    }

    private void OnBack()
    {
        // A popup over the loading screen is destroyed with it, without being closed.
        navigationStack.RemoveAll(open => open is Component gone && !gone.Exists());

        if (hasOnGoingBlockerAction || host.Clock.RealTime < nextPress || navigationStack.Count == 0
            || NetworkUIManager.Of(host).CoversGame)
            return;

        nextPress = host.Clock.RealTime + INPUT_DELAY;
        FindFront()?.OnNavigation();
    }

    /// <summary>The uppermost element that can be seen. Without any, it's the game, which has no place on a canvas.</summary>
    private INavigateable? FindFront()
    {
        Component? front = host.Input.FindUppermost([.. navigationStack.Select(open => open.View).OfType<Component>()]);
        return navigationStack.FindLast(open => front == null ? open.View is not { Transform: Rect } : open.View == front);
    }

    private void Block(string sceneId) => hasOnGoingBlockerAction = true;
    private void Unblock(string sceneIdOrFailure) => hasOnGoingBlockerAction = false;

    private void StopFollowingTransitions()
    {
        if (transitionManager == null)
            return;

        transitionManager.OnBeginSceneLoad -= Block;
        transitionManager.OnEndSceneLoad -= Unblock;
        transitionManager.OnBeginSceneUnload -= Block;
        transitionManager.OnEndSceneUnload -= Unblock;
        transitionManager.OnSceneLoadFail -= Unblock;
        transitionManager = null;
    }
}
