using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class MenuTabsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(MenuTabs).Assembly);
    private readonly MenuTabs menu;
    private readonly Pager pages;
    private readonly List<string> heard = [];

    public MenuTabsShould()
    {
        Rect screen = game.Host.Scenes.Active.AddCanvas("Canvas");
        pages = screen.Pages().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        menu = screen.Add(new MenuTabsLayout(pages));
        menu.GetTab("game")!.Select(dummyClick: true);
        menu.OnTabClicked.Add(tab => heard.Add($"clicked {tab.id}"));
        menu.OnTabSelected.Add(tab => heard.Add($"selected {tab.id}"));
        menu.OnTabSwitchClick.Add((tab, before) => heard.Add($"click {before!.id}-{tab.id}"));
        menu.OnTabSwitchSwipe.Add((tab, before) => heard.Add($"swipe {before!.id}-{tab.id}"));
        menu.OnTabClickedNotInteractable.Add(tab => heard.Add($"refused {tab.id}"));
        game.Run(1f);
    }

    [Fact]
    public void SelectTheTabThatIsPressed()
    {
        game.Click(menu.GetTab("island")!);
        Assert.Equal(["selected island", "click game-island", "clicked island"], heard);
        Assert.Equal(menu.tabs.IndexOf(menu.GetTab("island")!), pages.Page);

        game.Click(menu.GetTab("island")!);
        Assert.Equal("clicked island", heard[^1]);
        Assert.Equal(1, menu.GetTab("island")!.counterSelected);
    }

    [Fact]
    public void SelectThePageOfASwipeUnlessLocked()
    {
        game.Drag(pages, new Vector2(-700f, 0f));
        Assert.Equal(["selected island", "swipe game-island"], heard);

        menu.LockTabs(isLock: true, ["game"]);
        game.Drag(pages, new Vector2(700f, 0f));
        Assert.Equal("island", menu.GetCurrentTab()!.id);
        Assert.True(menu.GetTab("game")!.IsLocked);
        Assert.False(menu.GetTab("island")!.IsLocked);
    }

    /// <summary>The server and stored events name pages by their numbers, so a missing page must keep its number.</summary>
    [Fact]
    public void KeepTheNumbersOfMissingPages()
    {
        Assert.Equal(["store", "collection", "game", "island", "characters"], menu.tabs.Select(tab => tab.id));
        List<MenuTab> shown = menu.tabs.FindAll(tab => tab.SceneObject.IsActive);
        Assert.Equal(2, pages.Page);

        game.Drag(pages, new Vector2(700f, 0f));
        game.Run(1f);
        Assert.Equal(shown[shown.IndexOf(menu.GetTab("game")!) - 1], menu.GetCurrentTab());
    }

    [Fact]
    public void ReportATapWhileNoTabMayBeSelected()
    {
        menu.SetInteractable(false);
        game.Click(menu.GetTab("island")!);
        Assert.Equal(["refused island"], heard);
        Assert.Equal("game", menu.GetCurrentTab()!.id);
    }

    [Fact]
    public void MarkAPageAsNewUntilItIsVisited()
    {
        MenuTab tab = menu.GetTab("island")!;
        tab.ShowNews("first");
        Assert.True(tab.newBadge!.SceneObject.IsActive);

        tab.Select(dummyClick: true);
        Assert.False(tab.newBadge.SceneObject.IsActive);
        menu.GetTab("game")!.Select(dummyClick: true);
        tab.ShowNews("first");
        Assert.False(tab.newBadge.SceneObject.IsActive);
        tab.ShowNews("second");
        Assert.True(tab.newBadge.SceneObject.IsActive);
    }

    [Fact]
    public void RunSeveralCountdownsOnOneTab()
    {
        MenuTab tab = menu.GetTab("island")!;
        DateTime now = game.Host.Clock.Provider.GetLocalNow().DateTime;
        tab.StartTimerOnTabButton(now.AddDays(2), null);
        tab.StartTimerOnTabButton(MenuTabConstants.BOOM_TIMER, now.AddMinutes(10), null);
        Assert.True(tab.timer!.defaultTimer!.active);
        Assert.True(tab.timer.timerEntries[MenuTabConstants.BOOM_TIMER].active);

        tab.StopTimerOnTabButton(MenuTabConstants.BOOM_TIMER);
        Assert.True(tab.timer.defaultTimer.active);
        Assert.False(tab.timer.timerEntries[MenuTabConstants.BOOM_TIMER].active);
    }

    public void Dispose() => game.Dispose();
}
