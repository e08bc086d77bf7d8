using Kestrane.Ombrix;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Ui;

public sealed class StickerShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Sticker).Assembly);
    private readonly StickerContainer column;
    private readonly List<string> heard = [];

    public StickerShould()
    {
        column = game.Host.Scenes.Active.AddCanvas("Canvas").Column().With<StickerContainer>();
        column.template = new StickerLayout();
        column.OnStickerClick += (id, _, isLocked) => heard.Add(isLocked ? $"{id} is locked" : id);
        column.OnNewSticker += sticker => sticker.OnEnded += ended => heard.Add($"{ended.Id} ended");
    }

    [Theory]
    [InlineData(false, "duel")]
    [InlineData(true, "duel is locked", "duel is locked")]
    public void RestAfterATapUnlessLocked(bool isLocked, params string[] expected)
    {
        Sticker sticker = Add(new() { ["show_timer"] = true, ["seconds_remaining"] = 500, ["isLocked"] = isLocked });
        game.Click(sticker);
        game.Click(sticker);
        Assert.Equal(expected, heard);

        game.Run(2.1f);
        game.Click(sticker);
        Assert.Equal(expected.Length + 1, heard.Count);
    }

    /// <summary>A turn may have begun while the badge was resting, and blocks it for longer.</summary>
    [Fact]
    public void StayBlockedAfterItsRest()
    {
        Sticker sticker = Add([]);
        game.Click(sticker);
        sticker.SetInteractable(false);
        game.Run(2.1f);
        game.Click(sticker);
        Assert.Equal(["duel"], heard);

        sticker.SetInteractable(true);
        game.Click(sticker);
        Assert.Equal(["duel", "duel"], heard);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DisappearWhenItsTimeIsUp(bool isExternal)
    {
        Sticker sticker = Add(new() { ["show_timer"] = true, ["seconds_remaining"] = 3 });
        if (isExternal)
        {
            Timer timer = game.Host.Scenes.Active.Add<Timer>();
            timer.supportWholeHors = true;
            timer.StartTimer(3);
            sticker.Render(new() { ["id"] = "duel", ["show_timer"] = true }, timer).Forget("Showing a sticker");
        }
        game.Run(2.1f);
        Assert.Equal("00:00:01", sticker.timerText!.Text);
        game.Run(1.5f);
        Assert.Equal(["duel ended"], heard);
        Assert.False(sticker.SceneObject.IsActive);
    }

    [Fact]
    public void FollowOnlyTheLastCountdownThatItWasGiven()
    {
        Sticker sticker = Add(new());
        Timer timer = game.Host.Scenes.Active.Add<Timer>();
        timer.StartTimer(2);
        sticker.Render(new() { ["id"] = "duel", ["show_timer"] = true }, timer).Forget("Showing a sticker");
        sticker.Render(new() { ["id"] = "duel", ["show_timer"] = true, ["seconds_remaining"] = 60 });
        game.Run(4f);
        Assert.Empty(heard);
        Assert.True(sticker.SceneObject.IsActive);
    }

    [Fact]
    public void StayWhileItsOfferCanBeBought()
    {
        (int purchases, int seconds) = (2, 2);
        column.GetLimitedOfferRemainingPurchase = _ => purchases;
        column.GetLimitedOfferSecondsUntilAvailabilityUpdate = _ => seconds;
        Sticker sticker = Add(new() { ["is_limited_offer"] = true, ["show_timer"] = true, ["seconds_remaining"] = 900 });
        game.Run(3f);
        Assert.True(sticker.SceneObject.IsActive);

        purchases = 0;
        game.Run(3f);
        Assert.Equal(["duel ended"], heard);
    }

    [Fact]
    public void StayUntilThePlayerClosesItsPopup()
    {
        Sticker duel = Add([]), trail = column.AddSticker(new() { ["id"] = "trail" });
        PopUp popup = game.Host.Scenes.Active.AddCanvas("Popup").With<PopUp>();
        column.Render([], new Dictionary<string, PopUp> { ["duel"] = popup });
        Assert.True(duel.SceneObject.IsActive);
        Assert.False(trail.SceneObject.IsActive);

        popup.Deactivate(0f);
        Assert.True(duel.SceneObject.IsActive);
        popup.OnClosButtonClick();
        popup.Deactivate(0f);
        Assert.False(duel.SceneObject.IsActive);
    }

    /// <summary>The store is read again after each purchase, and its badges mustn't jump then.</summary>
    [Fact]
    public void StandStillWhenItsColumnIsShownAgain()
    {
        Sticker sticker = Add([]);
        game.Run(1f);
        column.Render([new() { ["id"] = "duel" }], new Dictionary<string, PopUp>());
        game.RunFrame();
        Assert.Equal(1f, sticker.picture!.Transform.Parent!.LocalScale.X, 3);
    }

    [Fact]
    public void ShowFromWhichLevelItOpensAndThatItsEventIsDone()
    {
        Sticker sticker = Add(new() { ["show_timer"] = true, ["seconds_remaining"] = 500, ["isLocked"] = true, ["startingLevelAvailable"] = 12 });
        Assert.Equal("Island 12", sticker.lockText!.textEl.Text);
        Assert.True(sticker.lockText.SceneObject.IsActiveInScene);

        sticker = Add(new() { ["show_timer"] = true, ["seconds_remaining"] = 500, ["isLocked"] = false, ["isComplete"] = false });
        Assert.False(sticker.lockText!.SceneObject.IsActive);
        Assert.False(sticker.doneMark!.SceneObject.IsActive);

        sticker = Add(new() { ["show_timer"] = true, ["seconds_remaining"] = 500, ["isComplete"] = true });
        Assert.True(sticker.doneMark!.SceneObject.IsActive);
    }

    /// <summary>The event's countdown goes on to its next run, and the badge must calm down then.</summary>
    [Fact]
    public void WarnOnlyInTheLastDayAndHoursOfEachRun()
    {
        Timer timer = game.Host.Scenes.Active.Add<Timer>();
        (timer.displayLastDay, timer.finishThresholdInHours) = (true, Chips.SOON_HOURS);
        Sticker sticker = Add(new());
        HurryLook look = sticker.internalTimer!.SceneObject.Get<HurryLook>()!;
        Color own = new(90, 47, 168);

        (int, bool, bool)[] runs = [(48, false, false), (2, true, true), (48, false, false), (24, true, false)];
        foreach ((int hours, bool isWarm, bool isHurrying) in runs)
        {
            timer.Color = own;
            timer.StartTimer(hours * 3600);
            sticker.Render(new() { ["id"] = "duel", ["show_timer"] = true }, timer).Forget("Showing a sticker");
            game.Run(1.5f);
            Assert.Equal((isWarm ? Look.Amber : own, isHurrying), (sticker.timerText!.Style.Color, look.IsHurrying));
        }
    }

    public void Dispose() => game.Dispose();

    private Sticker Add(Dictionary<string, object?> data)
    {
        data["id"] = "duel";
        Sticker sticker = column.AddSticker(data);
        game.RunFrame();
        return sticker;
    }
}
