using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using Brumedo.Browser.Contract;
using Brumedo.Ludix.Browser;
using Brumedo.Ludix.Browser.Adapters;
using Brumedo.Ludix.Browser.Desktop;
using Brumedo.Ludix.Browser.Pages;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Loyalty;

public sealed class PageShould
{
    [Fact]
    public void BlockTheGameUntilThePlayerLeaves()
    {
        using PlayedBoard game = new(player => player.Level = 7, preferences =>
        {
            preferences.SetInt("auto_playScore", 10);
            preferences.SetText("auto_playDate", HeadlessGame.Today.GetUtcNow().Ticks.ToString(CultureInfo.InvariantCulture));
        });
        int turns = 0;
        game.Board.OnTurnEnded.Add(() => turns++);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => game.Board.IsTurnInProgress);

        PageManager pages = game.Managers.Features.Get<PageManager>();
        Page page = new();
        pages.Show(page);
        game.RunUntil(() => turns == 1);
        game.Run(5f);
        Assert.Equal(1, turns);

        PageOverlay overlay = game.Find<PageOverlay>();
        Assert.False(HeadlessGame.CanClick(game.Router.buildButton));
        game.Click(overlay.shade);
        game.Type("n\U0001F33E\b");
        game.HoldKey(Keys.Enter, 0.1f);
        game.Type("a");
        game.Click(overlay.closeButton);
        page.HasCloseButton = false;
        game.RunFrame();
        Assert.False(overlay.closeButton.SceneObject.IsActive);
        game.PressBack();
        Assert.Equal(
            ["down 0.50 0.67", "up 0.50 0.67", "n\U0001F33E", "Backspace 8", "Enter 13", "a", "asks to leave", "leaves"], page.Heard);
        Assert.Empty(game.Router.popUps.OpenPopups);

        pages.Show(null);
        game.RunUntil(() => turns == 2);
        Assert.True(game.Managers.AutoPlay.IsAutoPlayActive);
    }

    [Fact]
    public void KeepItsPlaceWhenTheWindowGetsAnotherSize()
    {
        using PlayedBoard game = new();
        Page page = new();
        game.Managers.Features.Get<PageManager>().Show(page);
        game.Run(0.1f);
        game.Host.App.WindowSize = new Vector2(1200f, 1600f);
        game.Run(0.1f);
        game.Click(game.Find<PageOverlay>().page);
        Assert.Equal(["down 0.50 0.50", "up 0.50 0.50"], page.Heard);
    }

    [Fact]
    public void ComeFromARealBrowser()
    {
        Assert.SkipWhen(InstalledBrowser.Find() == null, "No browser is installed.");
        using PlayedBoard game = new();
        PageManager pages = game.Managers.Features.Get<PageManager>();
        pages.Serve(new Club());
        LudixBrowserPlatformServicesAdapter browser = new(new BrowserService(dtoFormatter: null!, pages), null, null, pages);
        global::Browser.Ng.Dialogs.IBrowserDialog dialog = browser.CreateBrowserDialog("", default, new());
        ConcurrentQueue<string> heard = [];
        dialog.OnMessage += heard.Enqueue;
        dialog.Control.NavigateTo("https://club.test/");
        dialog.Show();

        game.RunUntil(() => game.Sees<PageOverlay>() && game.Find<PageOverlay>().page.Picture != null && heard.Contains("ready"));
        game.Click(game.Find<PageOverlay>().page);
        game.RunUntil(() => heard.Contains("clicked"));
        dialog.Closed += () => heard.Enqueue("closed");
        game.PressBack();
        game.RunUntil(() => heard.Contains("closed") && !game.Sees<PageOverlay>());
        game.Build();
    }

    private sealed class Club : IPageHost
    {
        private const string PAGE = "<body onclick=\"gameHost('clicked')\" style='height: 100vh'>Hello<script>gameHost('ready')</script>";

        public Task<PageAnswer?> Answer(PageRequest request, CancellationToken cancellation) => Task.FromResult<PageAnswer?>(
            new(200, new Dictionary<string, string> { ["content-type"] = "text/html" }, Encoding.UTF8.GetBytes(PAGE)));
    }

    /// <summary>A page in the upper three quarters of a window of 1080 x 1920.</summary>
    private sealed class Page : IPageView
    {
        public List<string> Heard { get; } = [];
        public Rectangle Bounds { get; } = new(40f, 0f, 1000f, 1440f);
        public float Dim => 0.8f;
        public bool HasCloseButton { get; set; } = true;

        public byte[]? TakePicture() => null;

        public void MovePointer(float x, float y)
        {
        }

        public void PressPointer(bool isDown, float x, float y) =>
            Heard.Add(string.Create(CultureInfo.InvariantCulture, $"{(isDown ? "down" : "up")} {x:0.00} {y:0.00}"));
        public void TurnWheel(float x, float y, float across, float upwards) => Heard.Add("wheel");
        public void Type(string text) => Heard.Add(text);
        public void PressKey(string name, int code) => Heard.Add($"{name} {code}");
        public void Leave(bool isAsked) => Heard.Add(isAsked ? "asks to leave" : "leaves");
    }
}
