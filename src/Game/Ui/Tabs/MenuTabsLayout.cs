namespace Kestrane.Ombrix;

/// <summary>
/// The main menu at the lower edge. Each tab belongs to a page of the pager. All pages except the board's are assets with names like
/// "islandPage"; tabs without a page are hidden.
/// </summary>
internal sealed class MenuTabsLayout(Pager pages) : CanvasLayout<MenuTabs>
{
    public const float HEIGHT = 176f;

    /// <summary>From left to right.</summary>
    private static readonly (string Id, string Name, string Picture)[] tabs =
    [
        (MenuTabConstants.STORE_TAB_NAME, "Store", "store"),
        (MenuTabConstants.COLLECTION_TAB_NAME, "Cards", "collection"),
        (MenuTabConstants.GAME_TAB_NAME, "Bridges", "bridge"),
        (MenuTabConstants.ISLAND_TAB_NAME, "Island", "island"),
        (MenuTabConstants.CHARACTERS_TAB_NAME, "Characters", "characters"),
    ];

    protected override void Build(Rect root, MenuTabs menu)
    {
        menu.scroller = pages;
        menu.scrollRect = pages.ScrollView;
        menu.startInteractable = true;

        Rect bar = root.Dock(Side.Bottom, HEIGHT);
        menu.plate = bar.Image("tabBar").Fill(new(Left: Panels.BEYOND, Right: Panels.BEYOND));
        Rect row = bar.Row().Fill(new(Top: 16f));
        string[] built = [.. root.Host.Assets.NamesOf<ILayout<Component>>()];
        foreach ((string id, string name, string picture) in tabs)
        {
            string content = id + "Page";
            bool isBoard = id == MenuTabConstants.GAME_TAB_NAME, isShown = isBoard || built.Contains(content);
            MenuTab tab = row.Add(new MenuTabLayout(id, name, picture)).Grow();
            tab.SceneObject.SetActive(isShown);
            tab.canvasGroup = pages.AddPage(isShown).With<CanvasGroup>();
            tab.IsVisibleInLiteMode = id is MenuTabConstants.GAME_TAB_NAME or MenuTabConstants.ISLAND_TAB_NAME or MenuTabConstants.STORE_TAB_NAME;
            menu.tabs.Add(tab);
            if (isShown && !isBoard)
                tab.canvasGroup.Add(root.Host.Assets.Load<ILayout<Component>>(content).Result!);
        }
    }
}
