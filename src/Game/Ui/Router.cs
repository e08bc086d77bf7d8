using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>What lies over the board. Managers take their views from here when the game's scene has loaded.</summary>
public sealed class Router : Component
{
    private const string EVENTS = "Events";
    private const float SECONDS_UNTIL_STEPS_ARRIVE = 0.65f;

    /// <summary>What it lies over. Missing where it stands alone.</summary>
    internal GamePlayManager board = null!;
    internal TransitionManager transitions = null!;

    [SceneData] internal Popups popUps = null!;

    /// <summary>All that lies over the board, without popups and what flies.</summary>
    [SceneData] internal CanvasGroup controls = null!;
    [SceneData] internal MenuTabs menuTabs = null!;
    [SceneData] internal TopPanel topPanel = null!;
    [SceneData] internal MainMenu mainMenu = null!;
    [SceneData] internal Counter steps = null!;

    /// <summary>Until more steps come back.</summary>
    [SceneData] internal Timer stepsTimer = null!;
    [SceneData] internal PlayButton buildButton = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal AutoPlayBar autoPlayBar = null!;
    [SceneData] internal IslandPage islandPage = null!;
    [SceneData] internal IslandsMap islandsMap = null!;
    [SceneData] internal Interactable exitLiteModeBadge = null!;

    /// <summary>Offers to connect Facebook.</summary>
    [SceneData] internal Sticker facebookBadge = null!;

    /// <summary>Flies what was won to the balances.</summary>
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>
    /// Puts a feature's view at its place, where it is hidden until the feature shows it. Others find it by its name.
    /// </summary>
    public T Put<T>(Place place, string name, ILayout<T> layout) where T : Component
    {
        T view = FindEvents(place.Tab).Add(layout).At(place).Hidden();
        view.SceneObject.Name = name;
        return view;
    }

    /// <summary>A view that a feature has put here, or a page, which is called like its asset.</summary>
    public T? Find<T>(string name) where T : Component =>
        SceneObject.GetAllBelow<T>().FirstOrDefault(view => view.SceneObject.Name == name);

    /// <summary>As if its tab had been pressed, also from the menu.</summary>
    public void GoTo(string tabId)
    {
        MenuTab tab = menuTabs.GetTab(tabId)!;
        if (!tab.SceneObject.IsActive)
            return;

        if (mainMenu.panel.SceneObject.IsActive)
            mainMenu.MenuTrigger();
        tab.clickButton!.Click();
    }

    /// <summary>Where the player stands, for what flies from there.</summary>
    public Transform FindPlayer() => board.playerController.Transform;

    /// <summary>While another scene is played, only popups and flights are seen of this one.</summary>
    public void ShowControls(bool isShown) =>
        (controls.Alpha, controls.IsInteractable, controls.IgnoresPresses) = (isShown ? 1f : 0f, isShown, !isShown);

    /// <summary>All that features have put on the pages. It goes on, but isn't seen.</summary>
    public void ShowEvents(bool isShown)
    {
        foreach (MenuTab tab in menuTabs.tabs)
        {
            CanvasGroup events = FindEvents(tab.id);
            (events.Alpha, events.IgnoresPresses) = (isShown ? 1f : 0f, !isShown);
        }
    }

    /// <summary>At once, without counting there.</summary>
    public void ShowBalances(Player player)
    {
        topPanel.Init(player.virtualCurrency);
        steps.SetValue(player.GetSteps(), 0);
    }

    /// <summary>For when game and server may have different amounts: the server's count from now on.</summary>
    public async Task TakeOverBalances(Player player)
    {
        await player.LoadVirtualCurrencies();
        ShowBalances(player);
    }

    /// <summary>Counts up steps that the player has been given, once their effect has reached the counter.</summary>
    public async Task IncreaseStepsAnimationAsync(long amount)
    {
        await Clock.Delay(SECONDS_UNTIL_STEPS_ARRIVE, UntilDestroyed);
        steps.IncreaseValue(amount, 1);
    }

    /// <summary>Over the rest of the page.</summary>
    private CanvasGroup FindEvents(string tab)
    {
        Rect page = menuTabs.GetTab(tab)!.canvasGroup!.Rect;
        if (page.Transform.Find(EVENTS) is { } known)
            return known.SceneObject.Get<CanvasGroup>()!;

        Rect events = page.Area().Fill();
        events.SceneObject.Name = EVENTS;
        return events.With<CanvasGroup>();
    }
}
