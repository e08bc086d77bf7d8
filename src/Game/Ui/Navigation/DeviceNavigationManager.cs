using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>
/// Brings the back key to what lies on top: popups, the menu, a scene's own canvas, and at the bottom the game itself. Whoever
/// opens and closes such things is registered as a handler, and announces them.
/// </summary>
public sealed class DeviceNavigationManager : IDisposable
{
    /// <summary>Seconds after a press in which another one does nothing.</summary>
    private const float INPUT_DELAY = 0.25f;

    private readonly GameHost host;

    /// <summary>What is open; the last one is on top.</summary>
    private readonly List<INavigateable> navigationStack = [];
    private readonly List<INavigationHandler> navigationHandlers = [];
    private TransitionManager? transitionManager;
    private double nextPress;

    /// <summary>A scene is coming or going, and a press would meet something half gone.</summary>
    private bool hasOnGoingBlockerAction;

    public DeviceNavigationManager(GameHost host) => this.host = host;

    /// <summary>From now on the back key does something.</summary>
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

    /// <summary>Messages go by themselves, also from below what was opened since; that stays.</summary>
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
        // A popup over the loading screen goes with it, without being closed.
        navigationStack.RemoveAll(open => open is Component gone && !gone.Exists());

        if (hasOnGoingBlockerAction || host.Clock.RealTime < nextPress || navigationStack.Count == 0
            || NetworkUIManager.Of(host).CoversGame)
            return;

        nextPress = host.Clock.RealTime + INPUT_DELAY;
        navigationStack[^1].OnNavigation();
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
