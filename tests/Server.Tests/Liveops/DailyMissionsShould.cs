using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class DailyMissionsShould : IAsyncLifetime
{
    private static readonly DateTimeOffset morning = new(2027, 1, 5, 8, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(morning);
        player = await server.LogIn("device");
        await server.Change(player, record => record.Level = 10);
        await Pull();
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task CountAndPayEachOnceAndTheExtraOnesLast()
    {
        await Do(PlayerActionType.BET, 390);
        await Do(PlayerActionType.BET, 50);
        await Do(PlayerActionType.STEAL, 2);
        Assert.Equal(400, (await Scores())["REGULAR_BET"]);
        Assert.Equal(0, (await Scores())["EXTRA_STEAL"]);

        long gems = await Balance("GM"), coins = await Balance("CN");
        Assert.Equal(400, (await player.Refused("ClaimDailyRewardMission", new { MissionId = "EXTRA_STEAL" })).Status);
        await Claim("REGULAR_BET");
        await Claim("REGULAR_BET");
        Assert.Equal((gems + 15, coins), (await Balance("GM"), await Balance("CN")));

        long steps = await Balance("ST");
        await Do(PlayerActionType.ATTACK, 80);
        await Claim("REGULAR_ATTACK");
        await Do(PlayerActionType.WIN_COINS, await GoalOfCoins());
        await Claim("REGULAR_WIN_COINS");

        // The claimed points have filled the bar, so its prize is paid too.
        Content content = server.Get<Content>();
        JsonNode mission = content.Get<JsonObject>("missions/event")["config"]!["daily_missions"]![1]!;
        JsonNode bar = content.Get<JsonObject>("missions/bar")["GaeBase"]!["missions"]![0]!;
        Assert.Equal(steps + StepsOf(mission) + StepsOf(bar), await Balance("ST"));

        await Do(PlayerActionType.STEAL, 2);
        Assert.Equal(2, (await Scores())["EXTRA_STEAL"]);
    }

    /// <summary>Content may open the missions during the tutorial on the ordinary board. The game counts its raids, too.</summary>
    [Fact]
    public async Task CountTheTutorialsRaids()
    {
        await server.Change(player, record => server.Get<ValidatedTutorial>().Complete(record, OutcomeIds.Scripted(OutcomeIds.ATTACK), bet: 2));
        Assert.Equal(2, (await Scores())["REGULAR_ATTACK"]);
    }

    /// <summary>The chest lasts from a Saturday to the Monday after it.</summary>
    [Theory]
    [InlineData("2027-01-10T13:00:00Z", 8)]
    [InlineData("2027-01-12T13:00:00Z", 0)]
    public async Task BringTheTokensThatOpenTheHiddenChest(string day, int tokens)
    {
        server.Clock.SetUtcNow(DateTimeOffset.Parse(day, CultureInfo.InvariantCulture));
        player = await server.LogIn("device");
        await Pull();
        await player.Pull(["HiddenChest"]);
        (long gems, long picks) = (await Balance("GM"), await Balance("PC"));

        await Do(PlayerActionType.BET, 400);
        await Claim("REGULAR_BET");
        Assert.Equal((gems + 15, picks + tokens), (await Balance("GM"), await Balance("PC")));
    }

    /// <summary>
    /// The game credits the prize at once. If the server paid it later, it would be missing in the game, or counted twice.
    /// </summary>
    [Fact]
    public async Task PayAPrizeWithItsClaimOrNotAtAll()
    {
        long gems = await Balance("GM");
        await Do(PlayerActionType.BET, 390);
        Assert.Equal(400, (await player.Refused("ClaimDailyRewardMission", new { MissionId = "REGULAR_BET" })).Status);
        await Do(PlayerActionType.BET, 10);
        Assert.Equal(gems, await Balance("GM"));

        await Claim("REGULAR_BET");
        Assert.Equal(gems + 15, await Balance("GM"));
    }

    [Fact]
    public async Task KeepTheirGoalsForTheDayAndBeginAnewAtMidnight()
    {
        long goal = await GoalOfCoins();
        await Do(PlayerActionType.BET, 20);
        await server.Change(player, record => record.Level = 12);
        Assert.Equal((goal, 20), (await GoalOfCoins(), (await Scores())["REGULAR_BET"]));

        server.Clock.SetUtcNow(morning.AddHours(16));
        player = await server.LogIn("device");
        Assert.True(await GoalOfCoins() > goal);
        Assert.Empty(await Scores());
    }

    private static long StepsOf(JsonNode prized) => (long?)prized["prize_bundle"]!["virtual_currencies"]!["ST"] ?? 0;

    private Task Do(PlayerActionType type, long amount) =>
        server.Change(player, record => server.Get<Actions>().Tell(record, new Sample(new PlayerActionData(type, amount))));

    private Task Claim(string id) => player.Call("ClaimDailyRewardMission", new { MissionId = id });

    private Task<long> Balance(string code) => server.Look(player, record => record.Balances[code]);

    private async Task<Dictionary<string, long>> Scores() => (await Pull()).GetProperty("daily_missions_progress").GetProperty("missions")
        .Deserialize<List<MissionProgressDto>>()!.ToDictionary(mission => mission.mission_id!, mission => mission.score);

    private async Task<long> GoalOfCoins() => (await Pull()).GetProperty("active_event").GetProperty("config").GetProperty("daily_missions")
        .Deserialize<List<DailyMissionServerData>>()!.Single(mission => mission.mission_type == PlayerActionType.WIN_COINS).effort;

    private async Task<JsonElement> Pull() => (await player.Pull(["DailyMissionsGae", "DailyMissions"]))["DailyMissions"];

    private sealed record Sample(PlayerActionData Done) : PlayerAction(Done);
}
