namespace Kestrane.Ombrix;

/// <summary>The tabs and measures that the pages of the social menu share.</summary>
internal static class VillageTabs
{
    public const float ROW_WIDTH = 940f, ROW_HEIGHT = 132f, GAP = 12f;

    private const float TAB_HEIGHT = 104f;

    private static readonly TextStyle chosen = Look.Blue.Text with { Size = 42f };

    /// <summary>The margins of a list: below the tabs, and with or without a docked row at the bottom.</summary>
    public static readonly Insets List = new(36f, 172f, 36f, 60f), ListOverDock = List with { Bottom = 250f };

    /// <param name="content">Visible while the tab is selected.</param>
    public static T Tab<T>(this MenuTabs tabs, Rect row, string id, string text, Component content) where T : MenuTab, new()
    {
        Button button = row.Button(text, Look.Blue).Sized(290f, TAB_HEIGHT);
        T tab = button.With<T>();
        (tab.id, tab.clickButton) = (id, button);
        Image plate = button.SceneObject.Get<Image>()!;
        tab.OnTabSelected.Add(() => Show(isSelected: true));
        tab.OnTabDeselected.Add(() => Show(isSelected: false));
        Show(isSelected: false);
        tabs.tabs.Add(tab);
        return tab;

        void Show(bool isSelected)
        {
            plate.Picture = plate.Host.Assets.GetPicture(isSelected ? "buttonBlue" : "card");
            button.Label!.Style = isSelected ? chosen : Look.Strong;
            content.SceneObject.SetActive(isSelected);
        }
    }
}
