namespace Kestrane.Ombrix;

/// <summary>A button in the upper right corner. While the menu is open, it covers the screen, and a press beside the panel closes it.</summary>
internal sealed class MainMenuLayout : CanvasLayout<MainMenu>
{
    public const float BUTTON_SIZE = 104f;
    private const float MARGIN = 24f;
    private const float FADE_SECONDS = 0.16f;

    protected override void Build(Rect root, MainMenu menu)
    {
        root.Fill();
        Image shade = root.Shade().Hidden();
        shade.With<Cover>();
        shade.With<Button>().OnClick.Add(menu.MenuTrigger);
        CanvasGroup light = shade.With<CanvasGroup>();
        shade.With<Animator>().State("In", FADE_SECONDS).Track(t => light.Alpha = t);

        menu.panel = root.Add(new MenuPanelLayout());
        menu.panel.Rect.Pivot = Vector2.One;
        menu.panel.At(Spot.TopRight, MARGIN, MARGIN + BUTTON_SIZE + 20f).PopsIn().Hidden();

        Button button = root.RoundButton(Look.Menu, BUTTON_SIZE).At(Spot.TopRight, MARGIN, MARGIN + 4f);
        menu.menuButton = button.With<ToggleButton>();
        menu.menuButton.clickButton = button;
        menu.badge = button.Add(new BadgeLayout()).At(Spot.TopLeft, -14f, -10f);
        menu.menuButton.OnToggleOn.Add(() =>
        {
            shade.Show();
            menu.panel.PopIn();
        });
        menu.menuButton.OnToggleOff.Add(() =>
        {
            shade.Hide();
            menu.panel.PopOut();
        });
    }

    /// <summary>The menu stays when its shade goes. A double click on that means only the shade, too.</summary>
    private sealed class Cover : Component, ICover;
}
