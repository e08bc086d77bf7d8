namespace Kestrane.Engine.Tests;

public class ScrollViewShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(ScrollViewShould).Assembly);
    private readonly ScrollView scroll;

    public ScrollViewShould()
    {
        scroll = game.Host.Scenes.Active.AddCanvas("Canvas").Scroll().Sized(800f, 1000f);
        scroll.Content.Area().Sized(800f, 5000f);
    }

    private float Place => scroll.Content.AnchoredPosition.Y;

    public void Dispose() => game.Dispose();

    [Fact]
    public void GlideOnAfterASwipeAndComeToRest()
    {
        game.Drag(scroll, new Vector2(0f, 300f));
        float atRelease = Place;
        game.Run(0.2f);
        float later = Place;
        game.Run(5f);
        float atRest = Place;
        game.Run(1f);

        Assert.InRange(atRelease, 250f, 320f);
        Assert.True(later > atRelease + 50f);
        Assert.True(atRest > later);
        Assert.Equal(atRest, Place);
    }

    [Fact]
    public void GlideNoFurtherWhenTheGameHangsMeanwhile()
    {
        game.Drag(scroll, new Vector2(0f, 300f));
        game.Leave(seconds: 5f);
        float afterHang = Place;

        scroll.Content.AnchoredPosition = Vector2.Zero;
        game.RunFrame();
        game.Drag(scroll, new Vector2(0f, 300f));
        game.Run(5f);
        Assert.Equal(Place, afterHang, 50f);
    }

    [Theory]
    [InlineData(-400f, 0f)]
    [InlineData(20000f, 4000f)]
    public void SpringBackAtItsEnds(float drag, float end)
    {
        scroll.Content.AnchoredPosition = new Vector2(0f, end);
        game.Press(scroll);
        game.Host.Input.MoveMouse(game.Host.Input.Mouse.Position + new Vector2(0f, drag));
        game.RunFrame();
        Assert.InRange(MathF.Abs(Place - end), 50f, 1000f);

        game.Release();
        game.Run(2f);
        Assert.Equal(end, Place);
    }

    [Fact]
    public void ScrollWithoutLimitWhenItIsUnbounded()
    {
        scroll.IsBounded = false;
        scroll.Content.AnchoredPosition = new Vector2(0f, -700f);
        game.Run(1f);
        Assert.Equal(-700f, Place);
    }

    [Fact]
    public void RaiseItsEventOnceAFrameEvenIfTheListenerMovesIt()
    {
        int calls = 0;
        scroll.OnScroll.Add(() =>
        {
            calls++;
            scroll.Content.AnchoredPosition = new Vector2(0f, 500f);
        });

        scroll.Position = new Vector2(0f, 0f);
        scroll.Position = new Vector2(0f, 0.5f);
        game.RunFrame();
        game.RunFrame();
        Assert.Equal(1, calls);
        Assert.Equal(500f, Place);
    }

    [Fact]
    public void EndItsSwipeWhenItsContentIsPlaced()
    {
        game.Drag(scroll, new Vector2(0f, 300f));
        scroll.Content.AnchoredPosition = new Vector2(0f, 1000f);
        game.Run(1f);
        Assert.Equal(1000f, Place);
    }

    [Fact]
    public void StandStillWhenItIsSwitchedOff()
    {
        scroll.IsEnabled = false;
        game.Host.Input.PressMouse(isPressed: true, scroll.Transform.WindowPoint);
        game.Host.Input.MoveMouse(game.Host.Input.Mouse.Position + new Vector2(0f, 300f));
        game.RunFrame();
        game.Release();
        Assert.Equal(0f, Place);
    }

    [Fact]
    public void ScrollWithTheWheel()
    {
        game.Host.Input.MoveMouse(scroll.Transform.WindowPoint);
        game.Host.Input.TurnWheel(new Vector2(0f, -2f));
        game.RunFrame();
        Assert.True(Place > 100f);

        game.Host.Input.TurnWheel(new Vector2(0f, 100f));
        game.RunFrame();
        Assert.Equal(0f, Place);
    }

    [Fact]
    public void LeaveTheOtherAxisToTheScrollViewAround()
    {
        Pager pager = game.Host.Scenes.Active.AddCanvas("Pages", order: 1).Pages().Fill();
        ScrollView inner = pager.AddPage().Scroll().Fill();
        inner.Content.Area().Sized(800f, 5000f);
        pager.AddPage();

        game.Drag(inner, new Vector2(0f, 300f));
        Assert.Equal(0, pager.Page);
        Assert.NotEqual(1f, inner.Position.Y);

        game.Drag(inner, new Vector2(-700f, 0f));
        Assert.Equal(1, pager.Page);
    }

    [Fact]
    public void ScrollAnItemToTheMiddleUnlessThePlayerTakesHold()
    {
        Rect item = scroll.Content.Area().Sized(100f, 100f).At(Spot.Top, y: 2000f);
        scroll.ScrollTo(item, seconds: 0.5f);
        game.Run(0.6f);
        Assert.Equal(2000f + 50f - 500f, Place, 0.5f);

        scroll.ScrollTo(scroll.Content, seconds: 1f);
        game.Run(0.3f);
        game.Drag(scroll, new Vector2(0f, -40f));
        float atRelease = Place;
        game.Run(3f);
        Assert.InRange(Place, atRelease - 400f, atRelease);
    }

    /// <summary>A text is laid out in the width of the view, so its height is that of a few long lines.</summary>
    [Fact]
    public void BeAsHighAsItsText()
    {
        ScrollView text = game.Host.Scenes.Active.AddCanvas("Text", order: 1).Scroll().Sized(200f, 100f);
        text.Content.Column().Text("word word word", new TextStyle("None", 10f, Color.Black));
        game.RunFrame();
        float line = text.Content.Size.Y;

        text.Sized(30f, 100f);
        game.RunFrame();
        Assert.Equal(3f * line, text.Content.Size.Y, 0.1f);
    }
}
