using System.Net;
using System.Text.Json.Nodes;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Islands;

/// <summary>Plays from the first press to the third island, by clicks against the real server.</summary>
public sealed class JourneyShould : IDisposable
{
    private const long PLENTY = 10_000_000;

    private readonly MovedTime clock = new();
    private readonly FaultyNetwork network = new();
    private readonly StartedServer server;

    public JourneyShould() => server = new StartedServer(clock);

    public void Dispose() => server.Dispose();

    [Fact]
    public void LeadOverTheMapToTheThirdIsland()
    {
        string player;
        using (PlayedIsland first = Open(PLENTY))
        {
            player = first.Player.GetPlayFabId();
            first.PressOnUntil(() => first.Page.isPageShowen);
            first.Buy();
            first.RunUntil(() => first.Items[0].IsIntact);
            first.AssertEqualBooks();
        }

        // A raid has broken the building while the game was closed.
        server.Change(player, session =>
        {
            var buildings = session.Read<Dictionary<string, JsonObject>>("island", "island_1")!;
            buildings["island_1_item_1"]["IsBroken"] = true;
            session.Write("island", "island_1", buildings);
        });
        using (PlayedIsland second = Open())
        {
            second.PressOnUntil(() => second.Page.itemPopUp.repairButton.SceneObject.IsActiveInScene);
            second.PressOnUntil(() => IsOnIsland(second, 2));
            second.AssertEqualBooks();
        }

        // At this level the calendar has a present on the next day.
        clock.Advance(TimeSpan.FromDays(1));
        using PlayedIsland third = Open();
        third.PressOnUntil(() => Sees<DailyRewardPopup>(third));
        third.PressOnUntil(() => IsOnIsland(third, 3));
        third.AssertEqualBooks();
    }

    [Theory]
    [InlineData("the buildings grow")]
    [InlineData("the reward is offered")]
    [InlineData("the level has risen")]
    [InlineData("the reward was taken")]
    [InlineData("the map is open")]
    [InlineData("the character is on its way")]
    [InlineData("the board is there")]
    public void GoOnAfterARestartWhile(string moment)
    {
        using (PlayedIsland game = Open(PLENTY))
            game.PressOnUntil(() => Is(moment, game));

        using PlayedIsland restarted = Open();
        restarted.PressOnUntil(() => IsOnIsland(restarted, 2));
        restarted.AssertEqualBooks();
    }

    /// <summary>Pressing the map again and again skips its animation, but the next level must come only once.</summary>
    [Fact]
    public void EndSoonerWhenThePlayerPresses()
    {
        using PlayedIsland game = Open(PLENTY);
        IslandsMap map = game.Router.islandsMap;
        int unlocked = 0;
        map.OnFinshUnlocking += () => unlocked++;
        float haste = 0f;
        map.OnClose.Add(() => haste = game.Host.Clock.GameDelta / game.Host.Clock.RealDelta);
        game.PressOnUntil(() => Is("the map is open", game));
        double start = game.Host.Clock.RealTime;
        game.RunUntil(() =>
        {
            game.Click(map);
            return game.Router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME;
        });

        Assert.InRange(game.Host.Clock.RealTime - start, 0, 2.5);
        Assert.Equal((1, 2, 1f), (unlocked, game.Player.Level, haste));
        game.PressOnUntil(() => IsOnIsland(game, 2));
        game.AssertEqualBooks();
    }

    /// <summary>Some of the game's calls don't reach the server, or their answers are lost.</summary>
    [Theory]
    [InlineData("PurchaseAndBuildItems", false)]
    [InlineData("PurchaseAndBuildItems", true)]
    [InlineData("UpdateLevel", false)]
    [InlineData("UpdateLevel", true)]
    [InlineData("GetServerStore", false)]
    [InlineData("GetPlayerIslandItems", false)]
    [InlineData("GetFromBucket", false)]
    [InlineData("GetPlayerVirtualCurrency", false)]
    public void GoOnAfterFailuresOf(string procedure, bool isCarriedOut)
    {
        using PlayedIsland game = Open(PLENTY);
        int failures = 8;
        bool Fails(HttpRequestMessage request) =>
            request.RequestUri!.AbsolutePath.EndsWith($"/{procedure}", StringComparison.Ordinal) && failures-- > 0;
        if (isCarriedOut)
            network.LosesAnswer = Fails;
        else
            network.Answer = request => Fails(request) ? FaultyNetwork.Reply(HttpStatusCode.InternalServerError) : null;

        game.ExpectsErrors = true;
        game.PressOnUntil(() => IsOnIsland(game, 2));
        Assert.True(failures <= 0);
        game.AssertEqualBooks();
    }

    private PlayedIsland Open(long? coins = null)
    {
        var game = new PlayedIsland(server, server.Address.Port);
        game.Config.WrapTransport = network.Wrap;
        game.Start();
        game.RunToBoard();
        if (coins is { } amount)
            game.Give(amount);
        return game;
    }

    /// <summary>Whether the player is on that island and can build there, and has seen its board before.</summary>
    private static bool IsOnIsland(PlayedIsland game, int level) =>
        game.Page.isPageShowen && game.Page.currentIsland?.Items[0].Id == $"island_{level}_item_1"
        && game.Page.itemPopUp.currentSelectedItem != null;

    private static bool Sees<T>(PlayedIsland game) => game.Router.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true } and T, ..];

    private static bool Is(string moment, PlayedIsland game) => moment switch
    {
        "the buildings grow" => game.Page.currentIsland?.Items.Any(item => item.isBuilding) == true,
        "the reward is offered" => Sees<RewardClaimPopup>(game),
        "the level has risen" => game.Player.Level == 2,
        "the reward was taken" => game.Page.continueBtn.SceneObject.IsActiveInScene && !Sees<RewardClaimPopup>(game),
        "the map is open" => game.Router.islandsMap.stage.SceneObject.IsActiveInScene,
        "the character is on its way" => game.Router.islandsMap.stage.traveller.Transform.LocalPosition.Z > MapPath.GetDeparture(0).Z,
        "the board is there" => game.Player.Level == 2 && game.Router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME,
        _ => throw new ArgumentOutOfRangeException(nameof(moment))
    };
}
