using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;
using Card = Kestrane.Ombrix.Card;

namespace Kestrane.Tests.Prizes;

public sealed class PrizeViewsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Client).Assembly);
    private readonly Rect canvas;

    public PrizeViewsShould() => canvas = game.Host.Scenes.Active.AddCanvas("Prizes");

    public void Dispose() => game.Dispose();

    [Fact]
    public void FlyOneKindAfterTheOtherWhateverTheAmounts()
    {
        TopPanel balances = canvas.Add(new TopPanelLayout());
        Counter steps = canvas.Add(new CounterLayout("step"));
        PrizeGranter granter = canvas.Add(new PrizeGranterLayout(balances, steps));
        game.RunFrame();

        Task flying = granter.GrantPrize(
            new Dictionary<string, object?> { ["GM"] = "5", ["CN"] = 12_345L, ["ST"] = 30, ["XP"] = "many", ["Boat"] = 1 },
            dontUseParticleIds: ["steps"]);
        game.RunUntil(() => balances.coins.Value > 0);
        Assert.Equal(0, balances.gems.Value);
        game.Await(flying);

        // Two grants at once that fly the same way keep their own amounts.
        Task first = granter.GrantPrize(new Dictionary<string, long> { ["GM"] = 3 });
        Task second = granter.GrantPrize(new Dictionary<string, long> { ["GM"] = 4 });
        game.Await(Task.WhenAll(first, second));
        Assert.Equal([12_345, 12, 0, 0], [balances.coins.Value, balances.gems.Value, balances.stars.Value, steps.Value]);

        // While many prizes fly, even a large amount is only shown briefly.
        Task brief = granter.GrantPrizeIgnoringEffectLimit(new Dictionary<string, long> { ["CN"] = 1_000 });
        game.Run(0.1f);
        Assert.Equal("+1,000", game.Find<CameraBonusEffect>().effectText.Text);
        game.Await(brief);
        Assert.Equal(13_345, balances.coins.Value);
    }

    [Fact]
    public void FlyToTheTabWhileTheCounterIsOnAnotherPage()
    {
        Counter steps = canvas.Add(new CounterLayout("step")).At(Spot.TopLeft);
        GrantablePrize energy = canvas.Add(new PrizeGranterLayout(canvas.Add(new TopPanelLayout()), steps)).FindGrantablePrize("ST")!;
        MenuTab tab = energy.tab = canvas.Area().At(Spot.BottomRight).With<MenuTab>();
        UiMove way = energy.GetParticle(isSwarm: false)!;
        Vector3 end = default;
        way.OnOneFinish.Add(() => end = way.SceneObject.GetAllBelow<PoolableSpriteRenderer>()[^1].Transform.Position);
        game.RunFrame();

        Assert.Equal(tab.Transform.Position, Fly());
        tab.Select(dummyClick: false);
        Assert.Equal(steps.Target.Position, Fly());
        Assert.Equal(2, steps.Value);

        Vector3 Fly()
        {
            game.Await(energy.Grant(1L, new PrizeFlight(null, null, 0f)));
            return end;
        }
    }

    [Fact]
    public void FlyIntoTheBasketForTheirCurrency()
    {
        Image basket = canvas.Image("coins");
        PrizeGranter granter = canvas.Area().With<PrizeGranter>();
        granter.prizeUi = granter.With<PrizeUi>();
        granter.AddBasket(basket, ["CN"]);
        Assert.Same(basket.Transform, granter.FindGrantablePrize("CN")!.GetParticle(isSwarm: false)!.Destination?.Parent);
    }

    [Fact]
    public void ShowEachPrizeOnceInTheGivenOrder()
    {
        PrizePanel panel = canvas.Prizes();
        panel.prizesOrder = [PrizeTypes.GM, PrizeTypes.CN];
        game.RunFrame();

        Show(new() { ["CN"] = 5L, ["ST"] = 1L, ["GM"] = 2L, ["Boat"] = 7L });
        Assert.Equal(["2", "5", "1"], Seen());

        // Each amount in a list gets a place of its own; existing places are reused.
        Show(new() { ["ST"] = new List<object?> { 3L, 4L }, ["GM"] = 9L });
        Assert.Equal(["9", "3", "4"], Seen());
        Show(new() { ["Boat"] = 7L });
        Assert.False(panel.IsShowingPrizes);

        void Show(Dictionary<string, object?> prizes) => game.Await(panel.Render(prizes));

        IEnumerable<string> Seen() => panel.shelf!.Children.Where(item => item.SceneObject.IsActive)
            .Select(item => item.SceneObject.GetAllBelow<Label>()[0].Text);
    }

    /// <summary>The plate has room for one prize only. Items are rarer than gems, and gems are rarer than coins.</summary>
    [Fact]
    public void ShowTheRarestPrizeWhereThereIsRoomForOne()
    {
        canvas.PrizePlate(98f, out PrizePanel plate);
        game.RunFrame();
        Dictionary<string, object?> prizes = new() { ["CN"] = 5_000L, ["GM"] = 1L };
        Assert.Equal("5K", Show());

        prizes["GameBoosterTicket"] = new Dictionary<string, object?>
        {
            ["text"] = 30,
            ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_address"] = "StealCraze" } },
        };
        Assert.Equal("30", Show());

        string Show()
        {
            game.Await(plate.Render(prizes));
            return Assert.Single(plate.Transform.Children, item => item.SceneObject.IsActive).SceneObject.GetAllBelow<Label>()[0].Text;
        }
    }

    [Fact]
    public void KeepCountingWhileMoreIsWon()
    {
        Counter counter = canvas.Add(new CounterLayout("coin"));
        PrizeCounter item = counter.With<PrizeCounter>();
        (item.counter, item.card, item.toolTipCounter) = (counter, counter.With<Card>(), canvas.Add(new CounterLayout("coin")));
        item.Hide();
        PrizePanel panel = canvas.With<PrizePanel>();
        panel.items = [new PrizePanelItemHolder { id = "CN", prizeItem = item }];

        foreach (int total in (int[])[30, 60])
        {
            game.Await(panel.Render(new Dictionary<string, object?> { ["CN"] = 30L }));
            game.Run(1f);
            Assert.Equal((total, 30), (counter.Value, item.toolTipCounter.Value));
        }
    }

    [Fact]
    public void LookTheSameInACopyOfTheirPanel()
    {
        PrizePanel panel = canvas.Prizes();
        PrizeIdToDuplicate mirror = canvas.Add<PrizeIdToDuplicate>().Hidden();
        (mirror.sourcePrizePanel, mirror.destinationContainer) = (panel, canvas.Row(gap: 10f));
        mirror.idToAddress = [new PrizePanelItemHolder { id = "GM", template = new PrizeCardLayout("GM", size: 40f) }];
        foreach ((long coins, string seen) in ((long, string)[])[(5_000, "5K"), (70, "70")])
        {
            game.Await(panel.Render(new Dictionary<string, object?>
            {
                ["CN"] = coins,
                ["GM"] = new Dictionary<string, object?>
                {
                    ["text"] = 3,
                    ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_address"] = "rocket" } },
                },
            }));
            mirror.Show();
            game.RunFrame();
            Assert.Equal([seen, "3"], mirror.destinationContainer.SceneObject.GetAllBelow<Label>().Select(label => label.Text));
            Assert.Same(
                game.Host.Assets.GetPicture("rocket"),
                mirror.destinationContainer.Transform.Children[1].SceneObject.GetAllBelow<PrizeCard>().Single().card.image!.Picture);
            mirror.Hide();
        }
    }

    /// <summary>Adds points to 20 of 100, with milestones at 30 and 60.</summary>
    [Theory]
    [InlineData(10, 30, 2)]
    [InlineData(15, 0, 1)]
    [InlineData(40, 60, 1)]
    public void StopAtTheMilestoneThatTheScoreHasReached(int points, int reached, int markersLeft)
    {
        PrizeBar bar = canvas.Add(new PrizeBarLayout(hasStops: true));
        int entered = 0;
        bar.OnMilestoneEnterd.Add(goal => entered = goal);
        game.RunFrame();
        game.Await(bar.Render(100, 20, milestonesData: [new MilestoneBarData(30), new MilestoneBarData(60)]));
        Assert.Equal([0.3f, 0.6f], Markers().Select(marker => marker.AnchorMin.X));

        game.Await(bar.IncreaseValue(points, 1, closeCompletedMilestones: true));
        Assert.Equal((reached, markersLeft), (entered, Markers().Count()));

        // A hidden bar isn't animated, but keeps the score.
        bar.Hide();
        Assert.True(bar.IncreaseValue(5, 1, closeCompletedMilestones: true).IsCompletedSuccessfully);
        Assert.Equal(25 + points, bar.AmountCounter.Value);

        IEnumerable<Rect> Markers() =>
            bar.milestones.Select(milestone => milestone.milestonePrizeHolder).Where(marker => marker.SceneObject.IsActive);
    }

    /// <summary>
    /// Even if there are many milestones, or some are close together, all must be visible, none may cover another, and the filling must end
    /// at the one that was reached.
    /// </summary>
    [Theory]
    [InlineData(12, 10, 120)]
    [InlineData(3, 1, 120)]
    [InlineData(3, 30, 120)]
    public void HaveRoomForAllMilestones(int count, int apart, int goal)
    {
        PrizeBar bar = canvas.Add(new PrizeBarLayout(hasStops: true, sign: "coin"));
        game.RunFrame();
        float start = bar.fillAnimation.Rect.Corners[0].X;
        int[] goals = [.. Enumerable.Range(1, count).Select(i => i * apart)];
        foreach (int score in goals.SkipLast(1))
        {
            game.Await(bar.Render(
                goal, score, milestonesData: [.. goals.Select(milestone => new MilestoneBarData(milestone))], showCompletedMilestones: true));
            game.RunFrame();
            Rect[] stops = [.. bar.milestones.Select(milestone => milestone.milestonePrizeHolder)];
            Assert.Equal(count, stops.Count(stop => stop.SceneObject.IsActiveInScene));
            Assert.All(stops.Zip(stops.Skip(1)), pair => Assert.True(pair.First.Corners[2].X <= pair.Second.Corners[0].X));

            // The filling ends on the milestone that was reached, and the next one can be seen.
            int reached = Array.IndexOf(goals, score);
            float end = bar.fillAnimation.rect!.Corners[2].X;
            Assert.InRange(end, stops[reached].Corners[0].X - 1f, stops[reached].Corners[2].X);
            Assert.InRange(stops[reached + 1].Corners[2].X, bar.Rect.Corners[0].X, bar.Rect.Corners[2].X);
            Assert.Equal(1f, bar.milestones[reached + 1].group.Alpha);
            Assert.All(
                bar.milestones.Where(milestone => milestone.group.Alpha > 0f),
                milestone => Assert.True(milestone.milestonePrizeHolder.Corners[0].X < bar.prize!.Transform.Parent!.Rect.Corners[0].X));
        }

        // Nobody can press a stop that has faded, wherever the bar is swiped.
        foreach (ScrollView window in bar.SceneObject.GetAllBelow<ScrollView>())
        {
            for (float place = 0f; place <= 1f; place += 0.02f)
            {
                window.Position = new Vector2(place, 0f);
                game.RunFrame();
                Assert.DoesNotContain(
                    bar.milestones.Where(milestone => milestone.group.Alpha == 0f),
                    milestone => HeadlessGame.CanClick(milestone.milestonePrizeHolder));
            }
        }

        // The bar's start is where it ends without any points.
        game.Await(bar.Render(goal, 0, milestonesData: []));
        game.RunFrame();
        Assert.Equal(start, bar.fillAnimation.Rect.Corners[0].X, 1f);
    }

    /// <summary>Plain currencies take no presses. Other prizes open a tooltip, which may only link to web pages and to the server's own.</summary>
    [Fact]
    public void OpenATooltipWhenPressed()
    {
        Dictionary<string, object?> gift = new()
        {
            ["dynamicImages"] = SamplePictures.Only("currency_sprite", "gift"),
            ["prizes"] = new Dictionary<string, object?> { ["GM"] = 10L },
        };
        Dictionary<string, object?> pack = new()
        {
            ["dynamicImages"] = SamplePictures.Only("currency_sprite", "packSmall"),
            ["PackId"] = "a",
            ["Weight"] = 3,
            ["tooltipButtonUrl"] = "pages/cards.html",
        };
        PrizePanel panel = canvas.Prizes();
        string opened = "";
        PrizeTooltip.OnLink(game.Host).Add(address => opened = address);
        game.Await(panel.Render(new Dictionary<string, object?> { ["CN"] = 5L, ["Gift"] = gift, ["PackTicket"] = pack }));
        game.Run(1f);
        PrizePanelItem[] items = [.. panel.Items.SelectMany(holder => holder.AllItems)];
        Assert.Equal(2, panel.SceneObject.GetAllBelow<Button>().Count(button => button.SceneObject.IsActiveInScene));

        game.Click(items[1].SceneObject.GetAllBelow<Button>().First());
        game.Run(0.5f);
        Assert.Equal("10", Shown(items[1]).prizePanel!.SceneObject.GetAllBelow<Label>().Single(label => label.SceneObject.IsActiveInScene).Text);

        game.Click(items[2].SceneObject.GetAllBelow<Button>().First());
        game.Run(0.5f);
        Assert.False(items[1].SceneObject.GetAllBelow<Tooltip>().Single().SceneObject.IsActive);
        Assert.Contains("3 cards", Shown(items[2]).words!.Text);
        game.Click(Shown(items[2]).urlButton!.clickButton!);
        Assert.Equal("pages/cards.html", opened);

        static Tooltip Shown(PrizePanelItem item) => item.SceneObject.GetAllBelow<Tooltip>().Single(tooltip => tooltip.SceneObject.IsActiveInScene);
    }

    /// <summary>Many players double-click everything. The bubble may open under the pointer, over a button.</summary>
    [Theory]
    [InlineData(0.2f, 0f, true)]
    [InlineData(0.2f, 60f, true)]
    [InlineData(0.6f, 0f, false)]
    public void KeepTheirTooltipOpenAfterADoubleClick(float pause, float overlap, bool isOpen)
    {
        Button bar = canvas.Area().Sized(400f, 400f).At(Spot.Middle).With<Button>();
        int opened = 0;
        bar.OnClick.Add(() => opened++);
        Rect place = bar.Area().Sized(100f, 100f).At(Spot.Middle);
        PrizeTooltip prize = place.With<PrizeTooltip>();
        prize.Render(new() { [Tooltip.WORDS] = "3 cards" });
        Button touch = place.SceneObject.GetAllBelow<Button>().Single();

        game.Click(touch);
        game.RunFrame();
        Tooltip bubble = place.SceneObject.GetAllBelow<Tooltip>().Single();
        Assert.True(bubble.SceneObject.IsActive);
        bubble.At(Spot.Top, y: overlap);
        game.Run(pause);
        game.Tap();
        game.RunFrame();
        Assert.Equal((isOpen, 0), (bubble.SceneObject.IsActive, opened));

        game.Run(0.6f);
        game.Tap();
        game.RunFrame();
        Assert.Equal(!isOpen, bubble.SceneObject.IsActive);
    }

    /// <summary>The bubble lies a little higher or lower than the price, and must still open away from it.</summary>
    [Fact]
    public void NotHideThePriceBehindItsBubble()
    {
        Button price = canvas.Button("5", Look.Green);
        price.SetObstacle("Not enough yet.");
        for (float height = 0.6f; height < 0.85f; height += 0.01f)
        {
            price.At(Spot.Bottom, y: height * canvas.Size.Y);
            game.RunFrame();
            game.Click(price);
            game.Run(1f);
            Rect words = game.Find<Tooltip>().words!.Rect;
            Assert.True(words.Corners[0].Y > price.Rect.Corners[2].Y || words.Corners[2].Y < price.Rect.Corners[0].Y, $"At {height:0.00}");
            game.Click(price);
            game.Run(1f);
        }
    }

    [Fact]
    public void ListEverythingThatWasWon()
    {
        Winnings won = canvas.Add(new WinningsLayout());
        Dictionary<string, object?> booster = new()
        {
            ["BoosterName"] = "BarBreaker",
            ["BoosterType"] = "Multiplier",
            ["dynamicImages"] = SamplePictures.Only("currency_sprite", "gift"),
        };
        game.Await(won.Render());
        Assert.False(won.title.SceneObject.IsActive || won.plate.IsEnabled);
        game.Await(won.Render(new Dictionary<string, object?> { ["CN"] = 500L }));
        Assert.True(won.title.SceneObject.IsActive && won.plate.IsEnabled);
        game.Await(won.Add(new Dictionary<string, object?> { ["CN"] = 250L, ["SH"] = 1L }));
        game.Await(won.Add(new Dictionary<string, object?> { ["GameBoosterTicket"] = booster }));
        Assert.Equal(3, won.prizes.Items.SelectMany(holder => holder.AllItems).Count(item => item.SceneObject.IsActive));
        Assert.Equal("750", won.FindPlace("CN").SceneObject.GetAllBelow<Label>().First().Text);
    }

    [Fact]
    public void EndEveryGainHoweverQuicklyTheyCome()
    {
        PrizeBar bar = canvas.Add(new PrizeBarLayout());
        game.RunFrame();
        game.Await(bar.Render(100, 0));
        Task first = bar.IncreaseValue(20, 1, closeCompletedMilestones: false);
        game.Run(0.1f);
        game.Await(Task.WhenAll(first, bar.IncreaseValue(20, 1, closeCompletedMilestones: false)), 3f);
        Assert.Equal(40, bar.AmountCounter.Value);
    }

    /// <summary>The score's share of the visible bar must be filled, measured from the sign to the prize.</summary>
    [Theory]
    [InlineData("", 740f)]
    [InlineData("coin", 620f)]
    public void FillAsFarAsTheScoreHasCome(string sign, float width)
    {
        PrizeBar bar = canvas.Add(new PrizeBarLayout(hasStops: true, sign: sign, width: width));
        game.RunFrame();
        Rect fill = bar.fillAnimation.rect!, prize = bar.prize!.Transform.Parent!.Rect, score = bar.amountCounter.text!.Rect;
        foreach (float share in (float[])[0.02f, 0.2f, 0.5f, 0.9f])
        {
            game.Await(bar.Render(500_000, (long)(500_000 * share), milestonesData: [new(0), new(490_000)], showCompletedMilestones: true));
            game.RunFrame();
            float start = sign.Length > 0 ? bar.amountCounter.picture!.Rect.Corners[2].X : fill.Corners[0].X;
            Assert.Equal(share, (fill.Corners[2].X - start) / (prize.Corners[0].X - start), 0.12f);
        }

        // The font reserves room below the baseline, which digits don't use.
        float digitsEnd = score.Corners[0].Y + 0.2f * bar.amountCounter.text.Style.Size;
        foreach (Rect stop in bar.milestones.Select(milestone => milestone.milestonePrizeHolder))
        {
            Assert.True(digitsEnd >= stop.Corners[1].Y, $"A milestone covers the score: {digitsEnd} < {stop.Corners[1].Y}");
            Assert.True(stop.Corners[2].X < prize.Corners[0].X, "A milestone touches the bar's last prize.");
        }
    }
}
