using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class BarShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(fillAnimation).Assembly);
    private readonly fillAnimation bar;
    private readonly List<string> heard = [];

    public BarShould()
    {
        bar = game.Host.Scenes.Active.AddCanvas("Canvas").Bar();
        bar.OnReachCapacity += () => heard.Add("full");
        bar.OnReachDestination += () => heard.Add("there");
        bar.Set(40, 100);
        game.Run(0.1f);
        heard.Clear();
    }

    [Theory]
    [InlineData(20, 0.6f, "there")]
    [InlineData(70, 1f, "full there")]
    [InlineData(-70, 0f, "there")]
    public void ReportWhenItHasArrivedAndWhenItIsFull(double change, float level, string expected)
    {
        bar.Fill(change);
        Assert.Equal(0.4f, bar.rect!.AnchorMax.X, 0.001f);
        game.Run(1f);
        Assert.Equal(level, bar.rect.AnchorMax.X, 0.001f);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void ReportOnceThatItIsFullUntilItIsSetAgain()
    {
        bar.Fill(60);
        game.Run(1f);
        bar.Fill(10);
        game.Run(1f);
        bar.Set(100);
        game.Run(0.1f);
        Assert.Equal(["full", "there", "there", "full", "there"], heard);
    }

    public void Dispose() => game.Dispose();
}
