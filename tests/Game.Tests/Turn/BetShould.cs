using Kestrane.Tolvik;

namespace Kestrane.Tests.Turn;

public sealed class BetShould : IDisposable
{
    private const string PATH = "bets";

    private readonly HeadlessGame game = new(typeof(Bet).Assembly);
    private readonly TitleData titleData = new();

    public BetShould() => titleData.Init(new Dictionary<string, string>
    {
        [PATH] = """
            {"levelStartLock":2,"levelUnlockBets":3,"levelGroupBets":[
              {"startLevel":5,"possibleBets":[{"betNumber":4,"stepOpens":0,"type":0}]},
              {"startLevel":9,"possibleBets":[{"betNumber":2,"stepOpens":0,"type":0},{"betNumber":5,"stepOpens":0,"type":0}]},
              {"startLevel":1,"possibleBets":[
                {"betNumber":15,"stepOpens":30,"type":1},{"betNumber":1,"stepOpens":0,"type":0},
                {"betNumber":5,"stepOpens":5,"type":1},{"betNumber":50,"stepOpens":100,"type":2}]}]}
            """
    });

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(4, "1")]
    [InlineData(30, "1,5,15")]
    [InlineData(100, "1,5,15,50")]
    public void CycleThroughTheUnlockedBets(long steps, string expected)
    {
        Bet bet = Load(steps);
        List<int> seen = [bet.value];
        while (true)
        {
            bet.Increase(steps, isBoosterActive: false);
            if (bet.value == seen[0])
                break;

            seen.Add(bet.value);
        }

        Assert.Equal(expected, string.Join(',', seen));
        Assert.Equal(seen, bet.GetPossibleBets(steps));
    }

    [Theory]
    [InlineData(31, 1, 15)]
    [InlineData(30, 1, 1)]
    [InlineData(1000, 6, 4)]
    public void BeRestoredIfThereAreEnoughSteps(long steps, int level, int expected)
    {
        Bet bet = Load(40);
        bet.Increase(40, isBoosterActive: false);
        bet.Increase(40, isBoosterActive: false);
        Assert.Equal(15, bet.value);

        Assert.Equal(expected, Load(steps, level).value);
    }

    [Fact]
    public void HaveTheHighLookOnlyAtTheHighestBet()
    {
        Bet bet = Load(100);
        bet.Increase(100, isBoosterActive: false);
        Assert.Equal(BetType.low, bet.type);
        bet.Increase(100, isBoosterActive: false);
        bet.Increase(100, isBoosterActive: false);
        Assert.Equal((50, BetType.high), (bet.value, bet.type));
        bet.UpdateType(100, isBoosterActive: true);
        Assert.Equal(BetType.boosted, bet.type);
    }

    [Fact]
    public void AnnounceEachHigherBetOnce()
    {
        Bet bet = Load(4);
        List<int> told = [];
        bet.OnHigherBetAvailable += told.Add;
        foreach (long steps in new long[] { 4, 5, 6, 40, 3, 40 })
            bet.CheckForNewMaxBetAvailable(steps);

        Assert.Equal([5, 15, 15], told);
    }

    [Fact]
    public void CarryTheOldBetOutOfABoosterAsFarAsTheStepsAllow()
    {
        Assert.Equal(7, new Bet(titleData, game.Host.Preferences, PATH, 40, 1, false, oldBetValue: 7, keepsOldBet: true).value);
        Assert.Equal(5, new Bet(titleData, game.Host.Preferences, PATH, 10, 1, false, oldBetValue: 7, keepsOldBet: true).value);
    }

    /// <summary>From level 9 on, the higher bet is open before anybody has enough for it.</summary>
    [Theory]
    [InlineData(40, 1, 15)]
    [InlineData(29, 1, 5)]
    [InlineData(4, 1, 1)]
    [InlineData(4, 9, 2)]
    public void BeLoweredToTheHighestForWhichEnoughIsLeft(long steps, int level, int expected)
    {
        Bet bet = Load(1000, level);
        int highest = bet.GetPossibleBets(1000)[^1];
        while (bet.value < highest)
            bet.Increase(1000, isBoosterActive: false);

        bet.Lower(steps);
        Assert.Equal(expected, bet.value);
        Assert.Equal(highest, Load(1000, level).value);
    }

    private Bet Load(long steps, int level = 1) => new(titleData, game.Host.Preferences, PATH, steps, level, isInTutorial: false);
}
