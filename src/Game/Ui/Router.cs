using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The views over the board. Managers get theirs from here when the game's scene is loaded.</summary>
public sealed class Router : Component
{
    private const string EVENTS = "Events";
    private const float SECONDS_UNTIL_STEPS_ARRIVE = 0.65f;

    /// <summary>The board itself. Null when the views are used without one.</summary>
    internal GamePlayManager board = null!;
    internal TransitionManager transitions = null!;

    [SceneData] internal Popups popUps = null!;

    /// <summary>Everything over the board, except popups and flying pictures.</summary>
    [SceneData] internal CanvasGroup controls = null!;
    [SceneData] internal MenuTabs menuTabs = null!;
    [SceneData] internal TopPanel topPanel = null!;
    [SceneData] internal MainMenu mainMenu = null!;
    [SceneData] internal Counter steps = null!;

    /// <summary>Counts down until more steps arrive.</summary>
    [SceneData] internal Timer stepsTimer = null!;
    [SceneData] internal PlayButton buildButton = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal AutoPlayBar autoPlayBar = null!;
    [SceneData] internal IslandPage islandPage = null!;
    [SceneData] internal IslandsMap islandsMap = null!;
    [SceneData] internal Interactable exitLiteModeBadge = null!;

    [SceneData] internal Sticker facebookBadge = null!;

    /// <summary>Lets rewards fly to the balances.</summary>
    [SceneData] internal PrizeGranter prizeGranter = null!;

    private readonly HashSet<object> visits = [], hiders = [];

    /// <summary>The player is on the board with nothing else to look at, so something may come by itself.</summary>
    internal bool IsQuiet => popUps.IsQuiet && board.IsBetweenTurns && !IsCovered;

    /// <summary>
    /// The player is in a raid or an event's scene, on the way there, or still gets what it has brought. What announces something on the board
    /// waits until this is false.
    /// </summary>
    internal bool IsAway => visits.Count > 0 || !controls.IsInteractable;

    /// <summary>A raid, the menu or the map lies over the tabs, and keeps presses from them.</summary>
    internal bool IsCovered => IsAway || mainMenu.IsOpen || islandsMap.IsOpen;

    /// <summary>Adds a feature's view at its place. It stays hidden until the feature shows it. Other features can find it by name.</summary>
    public T Put<T>(Place place, string name, ILayout<T> layout) where T : Component
    {
        CanvasGroup events = FindEvents(place.Tab);
        T view = events.Add(layout).At(place).Hidden();
        view.SceneObject.Name = name;
        if (place.IsInColumn)
            events.WithOne<BadgeColumns>().Add(view, place);
        return view;
    }

    /// <summary>Moves a view to another place, also on the page of another tab.</summary>
    internal void Move(Component view, Place place)
    {
        view.Transform.SetParent(FindEvents(place.Tab).Transform, keepWorldPose: false);
        view.At(place);
    }

    /// <summary>Finds a view that a feature has added, or a page by its asset's name.</summary>
    public T? Find<T>(string name) where T : Component =>
        SceneObject.GetAllBelow<T>().FirstOrDefault(view => view.SceneObject.Name == name);

    /// <summary>Selects a tab as if it had been pressed, even from the menu.</summary>
    public void GoTo(string tabId)
    {
        MenuTab tab = menuTabs.GetTab(tabId)!;
        if (!tab.SceneObject.IsActive)
            return;

        if (mainMenu.IsOpen)
            mainMenu.MenuTrigger();
        tab.clickButton!.Click();
    }

    /// <summary>The character's place on the board, for pictures that fly from there.</summary>
    public Transform FindPlayer() => board.playerController.Transform;

    /// <summary>The player is away from the board until <see cref="EndVisit"/> is called with the same object.</summary>
    internal void BeginVisit(object visit) => visits.Add(visit);

    internal void EndVisit(object visit) => visits.Remove(visit);

    /// <summary>Hides everything except popups and flights, until all who have hidden it show it again.</summary>
    internal void ShowControls(bool isShown, object hider)
    {
        if (isShown)
            hiders.Remove(hider);
        else
            hiders.Add(hider);
        bool areShown = hiders.Count == 0;
        (controls.Alpha, controls.IsInteractable, controls.IgnoresPresses) = (areShown ? 1f : 0f, areShown, !areShown);
    }

    /// <summary>Shows or hides all views that features have added. They keep running while hidden.</summary>
    public void ShowEvents(bool isShown)
    {
        foreach (MenuTab tab in menuTabs.tabs)
        {
            CanvasGroup events = FindEvents(tab.id);
            (events.Alpha, events.IgnoresPresses) = (isShown ? 1f : 0f, !isShown);
        }
    }

    /// <summary>Shows the balances without an animation.</summary>
    public void ShowBalances(Player player)
    {
        Dictionary<string, long> shown = player.ShownCurrency;
        topPanel.Init(shown);
        steps.SetValue(player.IsInLiteMode ? player.GetSteps() : shown[Currencies.STEPS], 0);
    }

    /// <summary>Loads the balances from the server, after an error that may have left the game with other amounts.</summary>
    public async Task TakeOverBalances(Player player)
    {
        await player.LoadVirtualCurrencies();
        ShowBalances(player);
    }

    /// <summary>Counts up new steps when their effect has reached the counter.</summary>
    public async Task IncreaseStepsAnimationAsync(long amount)
    {
        await Clock.Delay(SECONDS_UNTIL_STEPS_ARRIVE, UntilDestroyed);
        steps.IncreaseValue(amount, 1);
    }

    /// <summary>The group for feature views, above the rest of the page.</summary>
    internal CanvasGroup FindEvents(string tab)
    {
        Rect page = menuTabs.GetTab(tab)!.canvasGroup!.Rect;
        if (page.Transform.Find(EVENTS) is { } known)
            return known.SceneObject.Get<CanvasGroup>()!;

        Rect events = page.Area().Fill();
        events.SceneObject.Name = EVENTS;
        return events.With<CanvasGroup>();
    }
}
