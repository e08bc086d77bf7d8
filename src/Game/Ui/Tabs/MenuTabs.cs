namespace Kestrane.Ombrix;

/// <summary>A row of tabs, one of which is selected. With a scroller, each tab has a page, and swiping changes the tab too.</summary>
public class MenuTabs : Component
{
    /// <summary>In the order of their pages.</summary>
    [SceneData] internal List<MenuTab> tabs = [];

    [SceneData] internal Image? plate;
    [SceneData] internal Pager? scroller;
    [SceneData] internal ScrollView? scrollRect;
    [SceneData] internal bool startInteractable;

    public readonly SceneEvent<MenuTab> OnTabSelected = new(), OnTabClicked = new(), OnTabClickedNotInteractable = new();

    /// <summary>Raised with the new tab and the previous one, if any.</summary>
    public readonly SceneEvent<MenuTab, MenuTab?> OnTabSwitchClick = new(), OnTabSwitchSwipe = new(), OnTabSwitch = new();

    private bool wasClicked, isLiteMode;

    public override void Created()
    {
        base.Created();
        foreach (MenuTab tab in tabs)
            InitializeTabEvents(tab);

        scroller?.OnPageChange.Add(page => tabs[page].Select(dummyClick: false));
        if (startInteractable)
            SetInteractable(true);
    }

    public MenuTab? GetCurrentTab() => tabs.Find(tab => tab.IsSelected());

    public MenuTab? GetTab(string id) => tabs.Find(tab => tab.id == id);

    public void AddTab(MenuTab tab)
    {
        tabs.Add(tab);
        InitializeTabEvents(tab);
    }

    public void RemoveTab(MenuTab tabToRemove)
    {
        tabs.Remove(tabToRemove);
        tabToRemove.SceneObject.Destroy();
    }

    public void SetInteractable(bool isInteractable)
    {
        if (scrollRect.Exists())
            scrollRect.IsEnabled = isInteractable && !isLiteMode;

        foreach (MenuTab tab in tabs)
            tab.SetInteractable(isInteractable);
    }

    /// <summary>Locks or unlocks the tabs with the given ids, or all. Locking also disables swiping.</summary>
    public void LockTabs(bool isLock, List<string>? tabsToLock)
    {
        if (scroller.Exists())
            scroller.ScrollView.IsHorizontal = !isLock;

        foreach (MenuTab tab in tabs)
        {
            if (tabsToLock == null || tabsToLock.Contains(tab.id))
                tab.Lock(isLock);
        }
    }

    public void SetPage(int page)
    {
        scroller!.StartingPage = page;
        scroller.IsEnabled = true;
    }

    /// <summary>Goes to a page, even while the tabs take no presses.</summary>
    public void GoTo(string id) => scroller!.ChangePage(tabs.FindIndex(tab => tab.id == id));

    public void EnterLiteMode()
    {
        isLiteMode = true;
        foreach (MenuTab tab in tabs.Where(tab => !tab.IsVisibleInLiteMode))
            tab.HideContent();
        if (scrollRect.Exists())
            scrollRect.IsEnabled = false;
    }

    public void ExitLiteMode()
    {
        isLiteMode = false;
        foreach (MenuTab tab in tabs)
            tab.ShowContent();
        if (scrollRect.Exists())
            scrollRect.IsEnabled = true;
    }

    protected virtual void _OnTabSelected(MenuTab selectedTab)
    {
        OnTabSelected.Raise(selectedTab);

        MenuTab? previous = tabs.Find(tab => tab != selectedTab && tab.IsSelected());
        if (previous != null)
        {
            previous.Deselect();
            (wasClicked ? OnTabSwitchClick : OnTabSwitchSwipe).Raise(selectedTab, previous);
        }
        OnTabSwitch.Raise(selectedTab, previous);
        wasClicked = false;
    }

    protected virtual void _OnTabClicked(MenuTab selectedTab)
    {
        if (!selectedTab.IsSelected())
        {
            wasClicked = true;
            scroller?.ChangePage(tabs.IndexOf(selectedTab));
        }
        OnTabClicked.Raise(selectedTab);
    }

    private void InitializeTabEvents(MenuTab tab)
    {
        tab.OnTabClicked.Add(() => _OnTabClicked(tab));
        tab.OnTabSelected.Add(() => _OnTabSelected(tab));
        tab.OnTabClickedNotInteractable.Add(() => OnTabClickedNotInteractable.Raise(tab));
    }
}
