using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.DevTools;

public sealed class DiceMockServiceShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(DiceMockService).Assembly);
    private readonly DiceMockService mock;

    public DiceMockServiceShould() => mock = new DiceMockService(game.Host.Preferences, TimeProvider.System, new Random(3));

    [Fact]
    public void PlayThroughTheFirstBoardToTheGoldenOne()
    {
        DiceStructure structure = mock.GetDiceStructure();
        Assert.Equal(30, structure.art!.images.Count);
        Assert.Equal(2640, structure.gae_scene["regular"].missions!.Sum(mission => mission.goal));
        int location = mock.GetInitialLocation(), points = 0;
        DiceRollMatchState rolled;
        do
        {
            BundleSet? ahead;
            (Dictionary<int, BundleSet> before, rolled) = (new(mock.JoinMatch().board_config.rewards), mock.RollDice(bet: 3));
            Assert.InRange((rolled.location + 28 - location) % 28, 2, 12);
            Assert.Same(ahead = before.GetValueOrDefault(rolled.location), rolled.reward);
            Assert.True(ahead == null || rolled.board_config.rewards[rolled.location] != ahead);
            points += 3 * (int)(ahead?.prize_bundle.virtual_currencies!.GetValueOrDefault("DG") ?? 0);
            location = rolled.location;
        }
        while (!rolled.board_completed);

        Assert.True(points >= 2640);
        Assert.Equal((true, 0, 0), (mock.IsGoldenBoard, mock.GetInitialLocation(), mock.ActiveGaeScore));
        Assert.Contains(mock.JoinMatch().board_config.rewards.Values, prize => prize.prize_bundle.virtual_currencies!.ContainsValue(300_000));
        for (int i = 0; i < 20; i++)
            Assert.False(mock.RollDice(1).board_completed);
        Assert.Equal(0, mock.ActiveGaeScore);
    }

    [Fact]
    public void AddOnlyTheSampleDataThatIsSwitchedOn()
    {
        (Dictionary<string, UserLiveopEvent> events, Dictionary<string, long> bank, Dictionary<string, string> titles, List<CatalogRecord> items) =
            ([], [], [], []);
        Give();
        Assert.Equal((0, 0, 0, 0), (events.Count, bank.Count, titles.Count, items.Count));

        mock.MockLiveopsEvent = mock.MockVirtualCurrencies = mock.MockTitleData = mock.MockCollectables = true;
        mock.InitialSpinTokens = 9;
        Give();
        Assert.Equal(28, Json.Read<DiceStructure>(events["Dice"].GetConfiguration())!.config!.trail_length);
        Assert.Equal(9, bank["DS"]);
        Assert.Contains("{\"betNumber\":250,\"stepOpens\":1500,\"type\":2}", titles["dice_bet_per_level"]);
        Assert.Equal([1u, 3u, 5u], items.Select(item => item.Bundle!.BundledVirtualCurrencies["DP"]));

        void Give()
        {
            mock.CreateDiceLiveops(events);
            mock.CreateVirtualCurrency(bank);
            mock.CreateTitleData(titles);
            mock.AddFakeColletables(items);
        }
    }

    public void Dispose() => game.Dispose();
}
