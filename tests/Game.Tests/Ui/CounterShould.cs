using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class CounterShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Counter).Assembly);
    private readonly Counter counter;
    private readonly List<string> heard = [];

    public CounterShould()
    {
        counter = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new CounterLayout("coin"));
        (counter.speed, counter.maxAnimationTime, counter.minBeatTime) = (0.01f, 2, 0.01);
        counter.OnStart.Add(() => heard.Add("start"));
        counter.OnFinish.Add(() => heard.Add("finish"));
        counter.OnValueIncreased.Add(() => heard.Add("up"));
        counter.OnValueDecreased.Add(() => heard.Add("down"));
        game.RunFrame();
    }

    [Theory]
    [InlineData(50, 0.5f)]
    [InlineData(500, 2f)]
    public void CountToItsNewValueInItsTime(long amount, float seconds)
    {
        counter.SetValue(100, 0);
        heard.Clear();
        counter.IncreaseValue(amount, 10);
        Assert.Equal(100 + amount, counter.Value);

        game.Run(seconds / 2f);
        Assert.InRange(int.Parse(counter.text!.Text), 101, 99 + amount);

        game.Run((seconds / 2f) + 0.1f);
        Assert.Equal((100 + amount).ToString(), counter.text.Text);
        Assert.Equal(["up", "start", "finish"], heard);
    }

    [Theory]
    [InlineData(620, 1000, "620/1,000")]
    [InlineData(1250, 2000, "1.25K/2K")]
    [InlineData(0, 40_000, "0/40K")]
    public void WriteValueAndCapacityAlike(long value, long capacity, string expected)
    {
        counter.template = "{0}/{1}";
        counter.SetValue(value, capacity);
        Assert.Equal(expected, counter.text!.Text);
    }

    [Fact]
    public void ShowAnAmountWhenItsFlightArrives()
    {
        counter.SetValue(100, 0);
        counter.IncreaseValue(50, 10, delay: 1f);
        game.Run(0.9f);
        Assert.Equal((150, "100"), (counter.Value, counter.text!.Text));

        game.Run(0.8f);
        Assert.Equal("150", counter.text.Text);
    }

    /// <summary>Text that doesn't fit would shrink, and grow again with the next number.</summary>
    [Theory]
    [InlineData("coin", "888.88K")]
    [InlineData("gem", "8.88K")]
    [InlineData("star", "8.88K")]
    public void HaveRoomForLongNumbers(string balance, string number)
    {
        Rect canvas = game.Host.Scenes.Active.AddCanvas("Balances");
        TopPanel panel = canvas.Add(new TopPanelLayout());
        Label text = (balance switch { "coin" => panel.coins, "gem" => panel.gems, _ => panel.stars }).text!;
        Label free = canvas.Row().Text(number, text.Style);
        game.RunFrame();
        Assert.InRange(free.Rect.Size.X, 1f, text.Rect.Size.X);
    }

    [Theory]
    [InlineData(10, 9, 10)]
    [InlineData(0, 55, 65)]
    public void BeatOnceForEachGivenNumberOfUnits(long factor, int least, int most)
    {
        int beats = 0;
        counter.OnBeat.Add(() => beats++);
        counter.IncreaseValue(100, factor);
        game.Run(1.2f);
        Assert.InRange(beats, least, most);
    }

    [Fact]
    public void CountGivenStepsWhenTheirEffectHasArrived()
    {
        Router router = game.Host.Scenes.Active.Add<Router>();
        router.steps = counter;
        Task counting = router.IncreaseStepsAnimationAsync(5);
        game.Run(0.6f);
        Assert.Equal(0, counter.Value);
        game.Run(0.1f);
        Assert.True(counting.IsCompletedSuccessfully);
        Assert.Equal(5, counter.Value);
    }

    [Fact]
    public void ReportAChangeByZeroAsFinished()
    {
        counter.IncreaseValue(0, 1);
        game.Run(0.1f);
        Assert.Equal(["up", "start", "finish"], heard);
        Assert.Equal("0", counter.text!.Text);
    }

    [Fact]
    public void ShowNoMoreThanItsCapacity()
    {
        counter.template = "{0}/{1}";
        counter.SetValue(12, 10);
        Assert.Equal("10/10", counter.text!.Text);
        counter.SetValue(12, 10);
        counter.SetValue(3, 10);
        Assert.Equal("3/10", counter.text.Text);
        Assert.Equal(["up", "down"], heard);
    }

    public void Dispose() => game.Dispose();
}
