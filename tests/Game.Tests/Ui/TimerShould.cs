using Kestrane.Ombrix;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Ui;

public sealed class TimerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Timer).Assembly);

    public void Dispose() => game.Dispose();

    /// <summary>The player leaves the window for a moment in each second, so ticks come late. Each must still be reported once.</summary>
    [Fact]
    public void ReportEverySecondOnce()
    {
        List<string> seconds = [];
        Timer timer = game.Host.Scenes.Active.Add<Timer>();
        timer.OnTick += seconds.Add;
        timer.StartTimer(40);
        while (timer.active)
        {
            game.Run(0.9f);
            game.Leave(0.15f);
        }

        Assert.Equal(Enumerable.Range(0, 41).Reverse().Select(left => $"00:{left:00}"), seconds);
    }

    [Fact]
    public void EndAtZeroWhenTheDeviceSleepsLonger()
    {
        List<string> seconds = [];
        Timer timer = game.Host.Scenes.Active.Add<Timer>();
        timer.supportWholeHors = true;
        timer.OnTick += seconds.Add;
        timer.StartTimer(40);
        game.RunFrame();
        timer.Skip(3600);
        game.Run(2f);
        Assert.Equal(["00:00:40", "00:00:00"], seconds);
    }

    /// <summary>The times on a badge and on the popup over it would otherwise differ for a part of each second.</summary>
    [Fact]
    public void ShowTheSameSecondAsTheTimerThatItFollows()
    {
        Timer first = game.Host.Scenes.Active.Add<Timer>(), second = game.Host.Scenes.Active.Add<Timer>();
        first.StartTimer(40);
        game.Run(2.6f);
        second.StartTimer(first);
        for (int i = 0; i < 30; i++)
        {
            game.Run(0.1f);
            Assert.Equal(first.GetTimerFormatted(), second.GetTimerFormatted());
        }
    }

    [Theory]
    [InlineData(23, 3, 33, false, true, "23D:3H:33M")]
    [InlineData(23, 3, 33, true, true, "23d 3h")]
    [InlineData(2, 0, 5, true, true, "2d")]
    [InlineData(0, 3, 5, true, true, "03:05:00")]
    [InlineData(0, 0, 5, true, true, "00:05:00")]
    [InlineData(0, 1, 29, true, false, "01:29:00")]
    [InlineData(0, 0, 59, true, false, "59:00")]
    public void WriteLongTimesInTheFormatOfTheirPlace(int days, int hours, int minutes, bool isBrief, bool hasHours, string expected)
    {
        Timer timer = game.Host.Scenes.Active.Add<Timer>();
        (timer.isBrief, timer.supportWholeHors) = (isBrief, hasHours);
        timer.StartTimer((int)new TimeSpan(days, hours, minutes, 0).TotalSeconds);
        Assert.Equal(expected, timer.GetTimerFormatted());
    }
}
