using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Shop;

namespace Kestrane.Tests.Liveops;

/// <summary>The first season's pass runs from 7 January to 3 February 2026, 11:00.</summary>
public sealed class SeasonPassShould
{
    private const string RUNNING = "2026-01-08T13:00:00Z", SEASON = "seasonpass_20260107";

    [Fact]
    public void GrowWithEveryStepAndPayClaimedPrizesWhenItIsClosed()
    {
        using PlayedBoard game = Open(RUNNING, points: 350);
        SeasonPassManager pass = Find(game);
        game.AnswerNews();
        Assert.Equal(0, pass.Event!.ClaimableRewardsCounter);

        // Turns with a bet of one step, won and lost.
        for (int turn = 0; turn < 10; turn++)
            game.Build(excess: turn == 5 ? -1.5f : 0f);
        game.Run(5f);
        Assert.Equal("+1", ((SeasonPassBadge)FindBadge(game)).amountReceived!.textEl.Text);
        Assert.Equal((360, 1), (pass.Event.GaeBase.Total, pass.Event.ClaimableRewardsCounter));
        Assert.Equal(360, CountPoints(game));
        Assert.Equal("359", game.Events.Last(sent => sent["event"] == "step")["season_pass_bar_point_status"]);
        Assert.Equal("0", game.Events.Single(sent => sent["event"] == "bar_completed")["current_bar"]);

        long coins = game.Player.GetCoins();
        PassPopup vine = OpenVine(game);
        game.Click(vine.vine.leaves[0].free);
        game.Run(1f);
        Assert.Equal(coins, game.Player.GetCoins());
        game.Click(vine.close!);
        game.AnswerNews();
        game.Run(3f);
        Assert.True(game.Player.GetCoins() > coins);
        Assert.False(FindBadge(game).badge!.IsShown);
        game.AssertEqualBooks();
    }

    /// <summary>The first claim is left without an answer, and the bank has been read before the second one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ShowAPresentOnceThatIsClaimedTwice(bool hasArrived)
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(RUNNING, points: 800, network: network);
        game.ExpectsErrors = true;
        game.AnswerNews();
        network.FailOver("ClaimSeasonPassReward", hasArrived, canSay: false);
        Claim();
        game.RunUntil(() => Front(game)?.id == "loading", 30f);
        game.RunUntil(() => Front(game) == null && !game.Managers.UiEvents.IsBlocked, 60f);
        network.Mend();
        game.Run(30f);

        long most = 0;
        game.Player.OnCoinsChanged.Add(() => most = Math.Max(most, game.Player.GetCoins()));
        Claim();
        game.AnswerNews();
        game.Run(3f);
        Assert.Equal(game.ServerBank["CN"], most);
        game.AssertEqualBooks();

        void Claim()
        {
            PassPopup vine = OpenVine(game);
            game.Click(vine.vine.leaves[0].free);
            game.Run(1f);
            game.Click(vine.close!);
        }
    }

    /// <summary>One leaf has grown.</summary>
    [Theory]
    [InlineData(0, true, "Yours when you go gold.")]
    [InlineData(1, true, "Yours when you go gold and the vine has grown up to here.")]
    [InlineData(1, false, "Yours when the vine has grown up to here.")]
    public void TellWhyAGiftCantBeTaken(int leaf, bool isGolden, string words)
    {
        using PlayedBoard game = Open(RUNNING, points: 360);
        game.AnswerNews();
        Ombrix.PassLeaf row = OpenVine(game).vine.leaves[leaf];
        game.Click(isGolden ? row.golden : row.free);
        game.Run(0.5f);
        Assert.Equal(words, game.Find<Tooltip>().words!.Text);
    }

    /// <summary>There is no further leaf, and the honey pot is full.</summary>
    [Fact]
    public void PromiseNothingMoreWhenAllIsReached()
    {
        using PlayedBoard game = Open(RUNNING, points: 100_000, saved: 100);
        game.AnswerNews();
        PassPopup vine = OpenVine(game);
        Assert.Equal("", vine.nextLeaf.Text);
        Assert.All(vine.complete, tick => Assert.True(tick.SceneObject.IsActiveInScene));
        Assert.False(vine.next.prize!.IsShowingPrizes);
    }

    /// <summary>The Island Club thanks for the purchase while the vine waits for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TurnGoldenForMoneyWhereThatIsTaken(bool isMember)
    {
        using PlayedBoard game = Open(RUNNING, points: 800, content: isMember
            ? new() { ["title-data"] = """{ "json": { "loyalty_points_enabled": true } }""" } : null);
        game.TakeMoney("2026-01-09T13:00:00Z");
        game.AnswerNews();
        PassPopup vine = OpenVine(game);
        game.Click(vine.activateButton);
        game.Click(WaitForQuestion(game).finalFinishButton);
        game.AnswerPayment(popup => popup.pay);
        if (isMember)
        {
            game.RunUntil(() => Front(game) is LoyaltyPrizePopUp);
            game.Run(0.5f);
            game.Click(Front(game)!.FindPress()!);
        }

        game.RunUntil(() => vine.vine.leaves[1].golden.CanClaim);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    [Fact]
    public void TurnGoldenAtTheNextPressWhenThatHasFailed()
    {
        var network = new FaultyNetwork { RefusedPath = "/v2/rpc/ConvertToSeasonPassPremium" };
        using PlayedBoard game = Open(RUNNING, points: 800, gems: 900, network: network);
        game.ExpectsErrors = true;
        game.AnswerNews();
        PassPopup vine = OpenVine(game);
        game.Click(vine.activateButton);
        game.Click(WaitForQuestion(game).finalFinishButton);
        game.RunUntil(() => network.Requests.Any(request => request.Path == "/v2/rpc/ConvertToSeasonPassPremium"));
        game.Run(3f);
        Assert.False(vine.vine.leaves[1].golden.CanClaim);

        network.RefusedPath = null;
        game.Click(vine.activateButton);
        game.RunUntil(() => vine.vine.leaves[1].golden.CanClaim);
        game.Run(2f);
        Assert.Equal(500, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>Another offer with gold can only be bought after the one before it in its chain.</summary>
    [Fact]
    public void TurnGoldenForGems()
    {
        const string CHAIN = """
            [{ "id": "chain_1", "type": "pack", "chain_id": "chain", "chain_index": 0, "price": { "GM": 900 }, "limits": { "availability": 1 },
               "prize_bundle": { "virtual_currencies": { "ST": 1 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } },
             { "id": "chain_2", "type": "pack", "chain_id": "chain", "chain_index": 1, "price": { "GM": 1 }, "limits": { "availability": 1 },
               "prize_bundle": { "bundle_id": "pass_gold_bundle" }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } }]
            """;
        using PlayedBoard game = Open(RUNNING, points: 800, gems: 500, content: new() { ["store"] = CHAIN });
        game.AnswerNews();
        PassPopup vine = OpenVine(game);
        Assert.False(vine.vine.leaves[0].golden.CanClaim);
        Assert.Equal("400", vine.goldAmount.Text);
        game.Click(vine.activateButton);
        ConfirmationItemPopUp question = WaitForQuestion(game);
        Assert.True(question.prizes.Items.Count(kind => kind.clonedPrizeItems.Exists(item => item.SceneObject.IsActive)) > 3);
        game.Click(question.finalFinishButton);
        game.RunUntil(() => vine.vine.leaves[1].golden.CanClaim);
        game.Run(2f);
        Assert.Equal(100, game.Player.GetGems());
        game.Click(vine.vine.leaves[0].golden);
        game.Run(1f);
        game.Click(vine.close!);
        game.AnswerNews();
        game.Run(3f);
        Assert.Equal(130, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    [Theory]
    [InlineData(50, "350", "350 more gems.")]
    [InlineData(399, "1", "1 more gem.")]
    public void OfferMissingGemsForGoldAndOpenAgainAfterwards(long gems, string amount, string words)
    {
        using PlayedBoard game = Open(RUNNING, points: 800, gems: gems);
        game.AnswerNews();
        game.Click(OpenVine(game).activateButton);
        ConfirmationItemPopUp question = WaitForQuestion(game);
        Assert.Contains(words, question.bodyTextHolder!.textEl.Text);
        game.Click(question.finalFinishButton);
        game.RunUntil(() => Front(game) is InsufficientFundsPopUp);
        game.Run(0.5f);
        var missing = (InsufficientFundsPopUp)Front(game)!;
        Assert.Equal(amount, missing.amount.Text);
        game.Click(missing.close!);
        game.RunUntil(() => Front(game) is PassPopup);
    }

    /// <summary>With a ticket won before the pass was opened, gold is unlocked at the start.</summary>
    [Fact]
    public void TurnGoldenWithATicketThatIsThereAlready()
    {
        using PlayedBoard game = Open(RUNNING, points: 800, hasTicket: true);
        game.RunUntil(() => Front(game)?.id == "PremiumReceivePopup");
        game.Run(1f);
        game.Click(Front(game)!.SceneObject.GetAllBelow<Button>().Last());
        game.RunUntil(() => Front(game) is PassPopup vine && vine.vine.leaves[0].golden.CanClaim);
        game.Run(2f);
        PassPopup vine = (PassPopup)Front(game)!;
        game.Click(vine.vine.leaves[0].golden);
        game.Run(1f);
        game.Click(vine.close!);
        game.AnswerNews();
        game.Run(3f);
        Assert.True(Find(game).IsLivePassPremium);
        Assert.Equal(30, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>A player who returns after the season gets the unclaimed presents first, and then a last offer of the golden ones.</summary>
    [Theory]
    [InlineData("2026-02-03T13:00:00Z")]
    [InlineData("2026-02-05T13:00:00Z")]
    public void KeepUnclaimedPrizes(string date)
    {
        using PlayedBoard game = Open(RUNNING, points: 800, saved: 20);
        game.AnswerNews();
        Assert.Equal(20, game.Player.GetCurrency("SB"));
        game.ComeBackAt(date);
        game.AnswerNews();
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.False(Find(game).HasCompletedSeasonPass());
        Assert.Equal("null", game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<EndedPass>().Get(player)));
    }

    /// <summary>Gold costs 400 gems. Two leaves would bring 30 gems and a few coins for it.</summary>
    [Theory]
    [InlineData(800, false)]
    [InlineData(19_800, true)]
    public void SellLastSeasonsGoldOnlyWhereItIsWorthItsPrice(int points, bool isSold)
    {
        using PlayedBoard game = Open(RUNNING, points);
        game.AnswerNews();
        game.ComeBackAt("2026-02-03T13:00:00Z");
        List<string> opened = [];
        game.Router.popUps.OnPopupOpens += opened.Add;
        game.AnswerNews();
        game.Run(3f);
        Assert.Equal(isSold, opened.Contains("last_chance"));
        Assert.False(Find(game).HasCompletedSeasonPass());
        Assert.Equal("null", game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<EndedPass>().Get(player)));
    }

    /// <summary>Last season's golden presents aren't sold in this content, so no offer of them may open before the new vine.</summary>
    [Fact]
    public void OpenTheNewVineWhereNoLastChanceIsSold()
    {
        using PlayedBoard game = Open(
            RUNNING, points: 800,
            changeContent: (_, text) => text.Replace("""{ "bundle_id": "pass_last_chance_bundle" }""", """{ "virtual_currencies": { "ST": 1 } }"""));
        game.AnswerNews();
        game.ComeBackAt("2026-02-05T13:00:00Z");
        game.AnswerNews();
        Assert.Contains(game.Events, sent => sent["event"] == "last_chance_offer_not_found");

        // With the free presents collected, nothing of the last season is left to show.
        game.ComeBackAt("2026-02-06T13:00:00Z");
        game.AnswerNews();
        Assert.DoesNotContain(game.Errors, error => error.Contains("Failed to render", StringComparison.Ordinal));
        Assert.Equal(20, OpenVine(game).vine.leaves.Count);
    }

    /// <summary>The savings are paid after the presents, in a popup of their own.</summary>
    [Theory]
    [InlineData(800, "collectPrizes_pass", "collectBankPass")]
    [InlineData(0, "collectBankPass")]
    public void OpenTheHoneyPotForThoseWithGold(int points, params string[] popups)
    {
        using PlayedBoard game = Open(RUNNING, points, saved: 20, isGold: true);
        game.AnswerNews();
        long gems = game.Player.GetGems();
        game.ComeBackAt("2026-02-03T13:00:00Z");
        List<string> opened = [];
        game.Router.popUps.OnPopupOpens += opened.Add;
        game.AnswerNews();
        game.Run(3f);
        Assert.Equal(popups, opened.Where(id => id.StartsWith("collect", StringComparison.Ordinal)));
        Assert.True(game.Player.GetGems() >= gems + 20);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Two presents on each side are due. Points beyond them are saved up, and their value grows with the level. The content's presents
    /// need no backup.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(21)]
    public void GrowAsManyLeavesAsTheServerHasPresentsFor(int leaves)
    {
        const string PRESENTS = """{ "virtual_currencies": { "CN": 100, "ST": 7 } }""";
        const string BACKUP = """ "backup_prize_bundle": { "virtual_currencies": { "CN": 1 } } """;
        string rows = string.Join(',', Enumerable.Repeat($$"""
            { "free_reward_bundle": {{PRESENTS}}, "premium_reward_bundle": {{PRESENTS}} }
            """, leaves));
        string missions = string.Join(',', Enumerable.Range(1, leaves)
            .Select(i => $$"""{ "goal": 10, "prize_bundle": { "bundle_id": "pass_row_{{i}}" }, {{BACKUP}} }""")
            .Append($$"""{ "goal": 10, "prize_bundle": { "virtual_currencies": { "SB": 5 } }, {{BACKUP}} }"""));
        using PlayedBoard game = Open(RUNNING, points: leaves * 10, content: new()
        {
            ["pass/event"] = $$"""{ "config": { "claimable_rewards": [{{rows}}] }, "GaeBase": { "missions": [{{missions}}] } }""",
            ["pass/catalog"] = """
                { "items": [{ "id": "pass_row_21", "class": "PassMilestone", "name": "Leaf 21",
                  "data": { "Id": "PassMilestone", "Index": 21, "Images": [] } }] }
                """,
        });
        game.AnswerNews();
        PassPopup vine = OpenVine(game);
        Assert.Equal(leaves, vine.vine.leaves.Count);
        (long coins, long steps) = (game.Player.GetCoins(), game.Player.GetSteps());
        game.Click(vine.vine.leaves[^1].free);
        game.Run(1f);
        game.Click(vine.close!);
        game.AnswerNews();
        game.Run(3f);
        Assert.True(game.Player.GetCoins() > coins);
        Assert.Equal(steps + 7, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>Content may let missions bring more than savings. The server pays it at once, so the player must see it at once, too.</summary>
    [Theory]
    [InlineData("\"virtual_currencies\": { \"SB\": 20, \"GM\": 5 }", "+1")]
    [InlineData("\"bundle_id\": \"gift_1\"", "")]
    public void GrantWhatMissionsBringBesidesSavings(string prize, string more)
    {
        using PlayedBoard game = Open(
            RUNNING, points: 19_799, changeContent: (_, text) => text.Replace("\"virtual_currencies\": { \"SB\": 20 }", prize));
        game.AnswerNews();
        long gems = game.Player.GetGems();
        for (int turn = 0; turn < 3; turn++)
            game.Build();
        game.AnswerNews();
        game.Run(3f);
        Assert.True(game.Player.GetGems() > gems);
        game.AssertEqualBooks();

        PrizePanel next = OpenVine(game).next.prize!;
        Assert.True(next.IsShowingPrizes);
        Assert.Equal(more, next.more!.SceneObject.IsActive ? next.more.Text : "");
    }

    /// <summary>The last turn fills the honey pot. The server has counted it before the season's end, and its answer comes after that.</summary>
    [Fact]
    public void CountATurnThatIsAnsweredAfterItsEnd()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(
            "2026-02-03T10:57:30Z", points: 19_799, network: network,
            changeContent: (_, text) => text.Replace("\"virtual_currencies\": { \"SB\": 20 }", "\"virtual_currencies\": { \"SB\": 20, \"GM\": 5 }"));
        game.AnswerNews();
        Tolvik.SeasonPass pass = Find(game).Event!;
        game.RunUntil(() => pass.GetSecondsRemaining(game.Player.ServerTime) <= 5, 180f);

        var answer = new TaskCompletionSource();
        network.HoldsAnswer = request => request.RequestUri!.AbsolutePath.EndsWith("ProcessTurn", StringComparison.Ordinal)
            ? answer.Task : Task.CompletedTask;
        game.MeetsSilence = true;
        game.StartBuilding();
        game.RunUntil(() => CountPoints(game) == 19_800);
        game.RunUntil(() => pass.GetSecondsRemaining(game.Player.ServerTime) <= 0);
        answer.SetResult();
        game.MeetsSilence = false;
        game.RunToEndOfTurn();
        game.Run(3f);
        Assert.Equal(5, game.Player.GetGems());
        game.AssertEqualBooks();
    }

    /// <summary>Content may name several currencies. The savings of the last season are kept apart from those of the new one.</summary>
    [Fact]
    public void SaveUpInSeveralCurrencies()
    {
        const string NEXT = "seasonpass_20260204";
        using var game = new PlayedBoard(
            player =>
            {
                (player.Level, player.Balances["SB"], player.Balances["JB"]) = (13, 5, 7);
                player.Write("season_pass", SEASON, new PassSeason(
                    SEASON, DateTimeOffset.Parse("2026-01-07T12:00:00Z"), DateTimeOffset.Parse("2026-02-03T11:00:00Z"), IsOver: true)
                {
                    Saved = new() { ["SB"] = 20, ["JB"] = 30 },
                });
                player.Write("season_pass", NEXT, new PassSeason(
                    NEXT, DateTimeOffset.Parse("2026-02-04T12:00:00Z"), DateTimeOffset.Parse("2026-03-03T11:00:00Z")));
            },
            at: "2026-02-10T12:00:00Z", content: new() { ["pass/event"] = """{ "config": { "bank_currencies": { "SB": "GM", "JB": "CN" } } }""" });
        game.Run(3f);
        Assert.Equal(7, game.ServerBank["JB"]);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The game ends the season up to a second before the server, which still answers with the season before, whose prizes are left.
    /// </summary>
    [Fact]
    public void EmptyTheHoneyPotAtItsEndOnBothSides()
    {
        using PlayedBoard game = Open("2026-02-03T10:57:30Z", points: 0, saved: 7);
        game.AnswerNews();
        const string BEFORE = "seasonpass_20251210";
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Write("season_pass", BEFORE, new PassSeason(
            BEFORE, DateTimeOffset.Parse("2025-12-10T12:00:00Z"), DateTimeOffset.Parse("2026-01-06T11:00:00Z"), Points: 800, IsOver: true)));
        game.FramesPerSecond = 10;
        game.RunUntil(() => Find(game).Event == null, 200f);
        game.Run(5f);
        Assert.Equal((0, 0), (game.Player.GetCurrency("SB"), game.ServerBank["SB"]));
    }

    /// <summary>The server's answer is late, so the player sees nothing happen and presses the badge again.</summary>
    [Fact]
    public void EndWhileThePlayerIsOnTheBoard()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open("2026-02-03T10:57:30Z", points: 19_800, network: network);
        game.AnswerNews();
        game.RunUntil(() => Find(game).HasCompletedSeasonPass(), 300f);
        game.Run(1f);
        Assert.True(FindBadge(game).badge!.IsShown);
        var answer = new TaskCompletionSource();
        network.WaitsFor = request => request.RequestUri!.AbsolutePath.EndsWith("GetInventory", StringComparison.Ordinal)
            ? answer.Task : Task.CompletedTask;
        game.MeetsSilence = true;
        for (int i = 0; i < 2; i++)
        {
            game.Click(FindBadge(game).clickButton!);
            game.Run(2f);
        }
        answer.SetResult();
        game.MeetsSilence = false;
        game.RunUntil(() => Front(game) is RewardClaimPopup);
        List<string> opened = [];
        game.Router.popUps.OnPopupOpens += opened.Add;
        game.GoOn(() => opened.Contains("last_chance"));
        game.AnswerNews();
        game.Run(3f);
        Assert.False(FindBadge(game).SceneObject.IsActiveInScene);
        Assert.Single(game.Events, sent => sent["event"] == "event_end_reward_claim");
        game.AssertEqualBooks();
    }

    /// <param name="points">Points earned on earlier days.</param>
    private static PlayedBoard Open(
        string at, int points, long gems = 0, long saved = 0, bool hasTicket = false, bool isGold = false, Dictionary<string, string>? content = null,
        Func<string, string, string>? changeContent = null, FaultyNetwork? network = null) => new(
        player =>
        {
            (player.Level, player.Balances["GM"], player.Balances["SB"]) = (13, gems, saved);
            player.Write("season_pass", SEASON, new PassSeason(
                SEASON, DateTimeOffset.Parse("2026-01-07T12:00:00Z"), DateTimeOffset.Parse("2026-02-03T11:00:00Z"), points, isGold));
            new Onboarding().Complete(player);
            if (hasTicket)
                player.Write(OwnedItem.FEATURE, "pass_gold", new OwnedItem("pass_gold", "pass_gold", "SeasonPassPremiumTicket", "Golden pass"));
        },
        at: at, content: content, changeContent: changeContent, wrapTransport: network == null ? null : network.Wrap);

    private static ConfirmationItemPopUp WaitForQuestion(PlayedBoard game)
    {
        game.RunUntil(() => Front(game) is ConfirmationItemPopUp);
        game.Run(0.5f);
        return (ConfirmationItemPopUp)Front(game)!;
    }

    private static int CountPoints(PlayedBoard game) => game.Server.Look(
        game.Player.GetPlayFabId(), player => player.ReadAll<PassSeason>("season_pass").Values.Single().Points);

    private static PassPopup OpenVine(PlayedBoard game)
    {
        game.Click(FindBadge(game).clickButton!);
        game.RunUntil(() => Front(game) is PassPopup);
        game.Run(3f);
        return (PassPopup)Front(game)!;
    }

    private static SeasonPassManager Find(PlayedBoard game) => game.Managers.All<SeasonPassManager>().Single();

    private static Sticker FindBadge(PlayedBoard game) => game.Router.Find<Sticker>("passBadge")!;

    private static PopUp? Front(PlayedBoard game) => game.Router.popUps.OpenPopups.LastOrDefault(popup => popup.SceneObject.IsActiveInScene);
}
