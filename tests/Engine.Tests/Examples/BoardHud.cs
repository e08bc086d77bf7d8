namespace Kestrane.Engine.Tests.Examples;

/// <summary>The views over the board. Managers take their views from here.</summary>
public sealed class Router : Component
{
    [SceneData] internal TopPanel topPanel = null!;
    [SceneData] internal MenuTabs menuTabs = null!;
    [SceneData] internal Counter steps = null!;
    [SceneData] internal PlayButton buildButton = null!;
    [SceneData] internal Sticker diceBadge = null!, trailBadge = null!, passBadge = null!, inviteBadge = null!;
}

public sealed class TopPanel : Component
{
    [SceneData] internal Counter coins = null!, gems = null!, stars = null!;
}

public sealed class MenuTabs : Component
{
    [SceneData] internal List<Button> tabs = [];
    [SceneData] internal Pager scroller = null!;
}

public sealed class Sticker : Component
{
    [SceneData] internal Button clickButton = null!;
    [SceneData] internal Label timerText = null!;
}

/// <summary>Builds a bridge while the button is held, and drops it when the button is released.</summary>
public sealed class PlayButton : Component, IPressTarget
{
    public readonly SceneEvent OnButtonDown = new(), OnButtonReleased = new();

    public void Press(Vector2 windowPoint) => OnButtonDown.Raise();
    public void Release(Vector2 windowPoint) => OnButtonReleased.Raise();
}

internal sealed class BoardHudLayout : CanvasLayout<Router>
{
    private const float TABS_HEIGHT = 176f;

    protected override void Build(Rect screen, Router hud)
    {
        screen.Fill().Tagged("CanvasRouter");
        Pager pages = screen.Pages().Fill(new(Bottom: TABS_HEIGHT));

        Rect top = screen.Row(gap: 16f).Dock(Side.Top, 96f, inset: 32f);
        hud.topPanel = top.With<TopPanel>();
        hud.topPanel.coins = top.Add(new CounterLayout("coin"));
        hud.topPanel.gems = top.Add(new CounterLayout("gem"));
        hud.topPanel.stars = top.Add(new CounterLayout("star"));

        Rect left = screen.Column(gap: 24f).At(Spot.TopLeft, 32f, 192f);
        hud.diceBadge = left.Add(new StickerLayout("target"));
        hud.trailBadge = left.Add(new StickerLayout("map"));

        Rect right = screen.Column(gap: 24f).At(Spot.TopRight, 32f, 192f);
        hud.passBadge = right.Add(new StickerLayout("ticket"));
        hud.inviteBadge = right.Add(new StickerLayout("invite"));

        Image build = screen.Image("build").Sized(264f, 264f).At(Spot.BottomRight, 40f, TABS_HEIGHT + 40f);
        hud.steps = build.Add(new CounterLayout("step")).At(Spot.Bottom, y: -24f);
        hud.buildButton = build.With<PlayButton>();
        hud.buildButton.OnButtonDown.Add(() => build.Transform.ScaleTo(0.92f, 0.08f));
        hud.buildButton.OnButtonReleased.Add(() => build.Transform.ScaleTo(1f, 0.2f, Curve.OutBack));

        Rect bottom = screen.Row().Dock(Side.Bottom, TABS_HEIGHT).Background("tabBar");
        hud.menuTabs = bottom.With<MenuTabs>();
        hud.menuTabs.scroller = pages;
        foreach (string page in new[] { "store", "collection", "bridge", "island", "characters" })
        {
            pages.AddPage();
            Button tab = bottom.Button().Grow();
            tab.Image(page).Sized(112f, 112f);
            hud.menuTabs.tabs.Add(tab);
        }
    }
}

internal sealed class StickerLayout(string picture) : CanvasLayout<Sticker>
{
    protected override void Build(Rect root, Sticker sticker)
    {
        sticker.clickButton = root.Button();
        sticker.clickButton.Image(picture).Sized(128f, 128f);
        sticker.timerText = root.Text("", Look.Body).At(Spot.Bottom, y: -16f);
    }
}
