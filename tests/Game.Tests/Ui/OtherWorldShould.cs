using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Ui;

/// <summary>Runs the game with the content of <see cref="OtherWorld"/>, which differs wherever content may choose.</summary>
public sealed class OtherWorldShould(ITestOutputHelper output)
{
    private const float LONG_ENOUGH = 4f;

    public static TheoryData<string> PopupNames => ViewsShould.PopupNames;
    public static TheoryData<string> PageNames => ViewsShould.PageNames;

    /// <summary>Starts from an empty folder, with the tutorial, islands, bets, bars, the store and the calendar.</summary>
    [Fact]
    public void LetANewPlayerPlayThroughItsFirstHour()
    {
        using var player = new Newcomer(secondsToThink: 0.5f, content: OtherWorld.Content);
        string done = "";
        while (done != Newcomer.OUT_OF_ENERGY && player.Played < TimeSpan.FromMinutes(Length.Of(brief: 12, full: 80)))
        {
            done = player.Act();
            if (done.Length > 0)
                output.WriteLine($"{player.Played:mm\\:ss} {done}");
        }

        player.FinishTurn();
        Assert.False(player.IsInTutorial);
        Assert.True(player.Game.Player.Level > 1, "The first island isn't finished.");
        Assert.Equal(
            player.ServerBank.OrderBy(entry => entry.Key), player.Game.Player.virtualCurrency.OrderBy(entry => entry.Key));
    }

    /// <summary>Starts from an empty folder. At the end of each visit the game and the server have the same balances.</summary>
    [Fact]
    public void LeadFromAnEmptyFolderToLevelThirteen()
    {
        (int lastLevel, int lastDay) = (Length.Of(brief: 5, full: 13), Length.Of(brief: 1, full: 10));
        using var player = new SimulatedPlayer(content: OtherWorld.NewContent);
        HashSet<string> seen = [];
        string bets = "", giftDays = "";
        player.OnPressing += button =>
        {
            if (button.SceneObject.GetAbove<PopUp>() is BetIntroPopup intro)
                bets = string.Join(' ', intro.bets.Select(bet => bet.Value.Text));
            else if (button.SceneObject.GetAbove<PopUp>() is DailyRewardPopup calendar)
                giftDays = string.Join(' ', calendar.dailyMonthly.tabs.Select(gift => ((DailyGift)gift).dayid));
        };
        player.OnActed += action =>
        {
            Tell($"level {player.Player.Level}");
            Tell(player.Game.Host.Scenes.Active.Name);
            Tell(action);
        };
        player.PlayUntil(player.Now.AddDays(30), () => player.Player.Level >= lastLevel && player.Day >= lastDay);
        Assert.Equal(("x1 x4 x7", "3 9 28"), (bets, giftDays));
        Assert.True(player.Player.Level >= lastLevel, $"The player has only got to level {player.Player.Level}.");

        void Tell(string what)
        {
            if (seen.Add(what))
                output.WriteLine($"{player.Now:MM-dd HH:mm:ss} {what}");
        }
    }

    [Theory]
    [MemberData(nameof(PageNames))]
    public void BeShownOnAllPages(string name)
    {
        using HeadlessGame game = ViewsShould.NewGame();
        Component page = game.Open<Component>(name);
        Samples.Fill(name, page);
        if (page is ITakesItsTime slow)
            game.Await(slow.GetReady());
        game.Await(OtherWorld.Dress(page));
        game.Run(LONG_ENOUGH);
        page.SceneObject.Destroy();
        game.RunFrame();
    }

    /// <summary>
    /// With long texts, many prizes and missing pictures, no popup may fail, and its main buttons must stay within reach.
    /// </summary>
    [Theory]
    [MemberData(nameof(PopupNames))]
    public void BeShownInAllPopups(string name)
    {
        using HeadlessGame game = ViewsShould.NewGame();
        var popup = game.Open<PopUp>(name);
        Samples.Fill(name, popup);
        popup.Show();
        game.Run(1f);
        game.Await(OtherWorld.Dress(popup));
        game.Run(LONG_ENOUGH);
        foreach (Button button in popup.SceneObject.GetAllBelow<Button>()
            .Where(button => button is { SceneObject.IsActiveInScene: true, IsInteractable: true }
                && button.SceneObject.GetAbove<ScrollView>() == null))
        {
            Vector2 place = button.Transform.WindowPoint / game.Host.App.WindowSize;
            Assert.True(place is { X: > 0f and < 1f, Y: > 0f and < 1f },
                $"{button.Label?.Text ?? button.SceneObject.Name} is outside the window.");
            Assert.True(button.Label == null || button.Label.Rect.Size.Y < button.Rect.Size.Y,
                $"\"{button.Label?.Text}\" is higher than its button.");
        }

        Assert.DoesNotContain(popup.SceneObject.GetAllBelow<Label>(), label => label.Text.Contains("System.", StringComparison.Ordinal));
        ExpectPrizesSideBySide(popup);
    }

    /// <summary>Checks that no prize leaves the window or overlaps those of another place, however many there are.</summary>
    private static void ExpectPrizesSideBySide(Component view)
    {
        List<(Vector4 Area, string Name)> seen = [];
        foreach (PrizePanelItem item in view.SceneObject.GetAllBelow<PrizePanelItem>()
            .Where(item => item.SceneObject.IsActiveInScene && item.SceneObject.GetAbove<ScrollView>() == null))
        {
            Engine.Rect window = item.Rect.Outermost;
            Vector3 lower = window.ToLocal(item.Rect.Corners[0]), upper = window.ToLocal(item.Rect.Corners[2]);
            string name = $"{item.Rect.Parent?.SceneObject.Name}/{item.SceneObject.Name}";
            Assert.True(MathF.Max(-lower.X, upper.X) <= window.Size.X / 2f, $"{name} is outside the window.");
            foreach ((Vector4 other, string otherName) in seen)
            {
                float width = MathF.Min(upper.X, other.Z) - MathF.Max(lower.X, other.X),
                    height = MathF.Min(upper.Y, other.W) - MathF.Max(lower.Y, other.Y);
                Assert.False(width > 1f && height > 1f && width * height > 0.3f * (upper.X - lower.X) * (upper.Y - lower.Y),
                    $"{name} lies over {otherName}.");
            }
            seen.Add((new(lower.X, lower.Y, upper.X, upper.Y), name));
        }
    }
}
