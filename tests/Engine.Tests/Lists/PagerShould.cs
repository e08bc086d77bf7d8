namespace Kestrane.Engine.Tests;

public class PagerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(PagerShould).Assembly);
    private readonly Pager pager;
    private readonly List<int> chosen = [];
    private readonly List<Rect> pages = [];

    public PagerShould()
    {
        pager = game.Host.Scenes.Active.AddCanvas("Canvas").Pages().Fill();
        for (int i = 0; i < 5; i++)
            pages.Add(pager.AddPage());

        pager.OnPageChange.Add(chosen.Add);
        pager.StartingPage = 2;
        game.RunFrame();
    }

    /// <summary>The index of the page in the middle of the window.</summary>
    private int Shown => pages.FindIndex(page => MathF.Abs(page.Position.X) < 1f);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ReportThePageBeforeItArrives()
    {
        Assert.Equal(2, Shown);

        pager.ChangePage(4);
        Assert.Equal([4], chosen);
        Assert.Equal(2, Shown);

        game.Run(1f);
        Assert.Equal(4, Shown);

        pager.ChangePage(-1);
        pager.ChangePage(5);
        Assert.Equal([4], chosen);
        Assert.Equal(4, pager.Page);
    }

    [Fact]
    public void ArriveAlsoWhileSwipesAreOff()
    {
        pager.ChangePage(3);
        pager.ScrollView.IsEnabled = false;
        game.Run(1f);
        Assert.Equal(3, Shown);
    }

    [Theory]
    [InlineData(-700f, 3)]
    [InlineData(700f, 1)]
    [InlineData(-200f, 3)]
    public void TurnWithASwipe(float way, int page)
    {
        game.Drag(pager, new Vector2(way, 0f));
        game.Run(1f);
        Assert.Equal(page, Shown);
        Assert.Equal([page], chosen);
    }

    [Theory]
    [InlineData(1f, 0f, 1, 3)]
    [InlineData(0f, -1f, 1, 2)]
    [InlineData(0.1f, 0f, 0, 3)]
    [InlineData(0f, -0.1f, 0, 2)]
    public void TurnOnceWithASwipeOverATouchpad(float x, float y, int first, int page)
    {
        game.Host.Input.MoveMouse(pager.Transform.WindowPoint);
        for (int i = first; i <= 20; i++)
        {
            // Fingers never go quite straight.
            game.Host.Input.TurnWheel(i % 10 == 0 ? new Vector2(MathF.Abs(x + y), 0f) : new Vector2(x, y));
            game.RunFrame();
        }

        Assert.Equal(page, pager.Page);

        // Nor do players wait long between two notches of a wheel, the smallest of which are those of macOS.
        game.Run(0.25f);
        game.Host.Input.TurnWheel(new Vector2(0.25f, 0f));
        game.RunFrame();
        Assert.Equal(page + 1, pager.Page);
    }

    [Fact]
    public void StayOnThePageAfterASlowShortDrag()
    {
        game.Press(pager);
        for (int i = 0; i < 30; i++)
        {
            game.Host.Input.MoveMouse(game.Host.Input.Mouse.Position + new Vector2(i < 20 ? -10f : 0f, 0f));
            game.RunFrame();
        }

        game.Release();
        game.Run(1f);
        Assert.Equal(2, Shown);
        Assert.Empty(chosen);
    }

    [Fact]
    public void KeepThePageWhenTheWindowChanges()
    {
        game.Host.App.WindowSize = new Vector2(1440f, 1920f);
        game.RunFrame();
        Assert.Equal(2, Shown);
        Assert.Equal(1440f, pages[2].Size.X, 0.01f);
    }
}
