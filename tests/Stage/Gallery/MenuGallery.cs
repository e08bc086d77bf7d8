using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The menu, open over the board's controls.</summary>
[Asset("menu", Label = "Gallery")]
internal sealed class MenuGallery : CanvasLayout<Animator>
{
    protected override void Build(Rect screen, Animator view)
    {
        screen.Fill().Background("sky");
        screen.Add(new TopPanelLayout()).At(Spot.TopLeft, 32f, 32f);
        MainMenu menu = screen.Add(new MainMenuLayout());
        view.State("Shown", 0.1f).At(0f, () =>
        {
            menu.MenuTrigger();
            menu.panel.Render("Marigold", null, isFacebookAvailable: true, isConnectedToFacebook: false);
            menu.panel.RenderPlayerStats(
                new() { ["text"] = "Rusty" }, new IslandsInfo(), level: 4, stars: 48, characters: 3, allCharacters: 12);
        });
    }
}
