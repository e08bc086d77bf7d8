namespace Kestrane.Engine.Tests;

public class ClockShould : HeadlessTest
{
    [Fact]
    public void SlowAndStopOnlyGameTime()
    {
        Game.Run(1f);
        Host.Clock.Scale = 0.5f;
        Game.Run(1f);
        Host.Clock.Scale = 0f;
        Game.Run(1f);

        Assert.Equal(1.5, Host.Clock.GameTime, 1e-4);
        Assert.Equal(3, Host.Clock.RealTime, 1e-4);
        Assert.Equal(0f, Host.Clock.GameDelta);
        Assert.Equal(1f / 60f, Host.Clock.RealDelta, 1e-6f);
    }

    [Fact]
    public void CountFramesEvenlyAfterDays()
    {
        Game.Leave(seconds: 3 * 24 * 60 * 60);
        double before = Host.Clock.RealTime;
        Game.RunFrame();

        Assert.Equal(1 / 60.0, Host.Clock.RealTime - before, 1e-5);
    }

    [Theory]
    [InlineData(0.0009f, 0)]
    [InlineData(-1f, 0)]
    [InlineData(0.5f, 30)]
    [InlineData(0.0339f, 2)]
    public void DelayByWholeMillisecondsOfRealTime(float seconds, int frames)
    {
        Host.Clock.Scale = 0f;
        Task delay = Host.Clock.Delay(seconds);
        int passed = 0;
        for (; !delay.IsCompleted; passed++)
            Game.RunFrame();

        Assert.Equal(frames, passed);
    }

    [Fact]
    public void DelayInGameTime()
    {
        Host.Clock.Scale = 0.5f;
        Task delay = Host.Clock.GameDelay(0.5f);
        Game.Run(59f / 60f);
        Assert.False(delay.IsCompleted);

        Game.RunFrame();
        Assert.True(delay.IsCompleted);
    }

    [Fact]
    public void LetAwaitsGoOnInTheOrderOfTheirTimesAndEachInItsOwnFrame()
    {
        List<string> order = [];
        Pass("late", 0.015f).Forget("Passing late");
        Pass("early", 0.005f).Forget("Passing early");
        Assert.Empty(order);

        Game.RunFrame();
        Assert.Equal(["early", "late"], order);

        Game.RunFrame();
        Assert.Equal(["early", "late", "early again", "late again"], order);

        async Task Pass(string name, float seconds)
        {
            await Host.Clock.Delay(seconds);
            order.Add(name);
            await Host.Clock.NextFrame();
            order.Add($"{name} again");
        }
    }

    [Fact]
    public void GoOnAfterAHangWithoutALeapInGameTime()
    {
        ManualTime time = new();
        Clock clock = new(time);
        time.Advance(TimeSpan.FromHours(8).Ticks);
        clock.BeginFrame();

        Assert.Equal(8f * 3600f, clock.RealDelta);
        Assert.Equal(0.25f, clock.GameDelta);
    }
}
