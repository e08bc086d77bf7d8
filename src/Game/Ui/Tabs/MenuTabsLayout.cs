namespace Kestrane.Ombrix;

/// <summary>The main menu at the lower edge. Each tab gets a page of the pager, which its feature fills.</summary>
internal sealed class MenuTabsLayout(Pager pages) : CanvasLayout<MenuTabs>
{
    public const float HEIGHT = 176f;

    /// <summary>From left to right. A feature adds its tab here when there is something on its page.</summary>
    private static readonly (string Id, string Name, string Picture)[] TABS =
    [
        (MenuTabConstants.GAME_TAB_NAME, "Build", "bridge"),
        (MenuTabConstants.ISLAND_TAB_NAME, "Island", "island")
    ];

    protected override void Build(Rect root, MenuTabs menu)
    {
        menu.scroller = pages;
        menu.scrollRect = pages.ScrollView;
        menu.startInteractable = true;

        Rect bar = root.Dock(Side.Bottom, HEIGHT);
        bar.Image("tabBar").Fill(new(Left: Panels.BEYOND, Right: Panels.BEYOND));
        Rect row = bar.Row().Fill(new(Top: 16f));
        foreach ((string id, string name, string picture) in TABS)
        {
            MenuTab tab = row.Add(new MenuTabLayout(id, name, picture)).Grow();
            tab.canvasGroup = pages.AddPage().With<CanvasGroup>();
            tab.IsVisibleInLiteMode = true;
            menu.tabs.Add(tab);
        }
    }
}
