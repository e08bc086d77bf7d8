using Kestrane.Ombrix;
using Kestrane.Stage;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Ui;

/// <summary>Tests single popups of the game on a queue of their own.</summary>
public sealed class PopUpShould : IDisposable
{
    private const float MOMENT = 0.5f;

    private readonly HeadlessGame game = new(typeof(PopUp).Assembly);
    private readonly Popups queue;

    public PopUpShould()
    {
        queue = game.Host.Scenes.Active.AddCanvas("Popups").With<Popups>();
        game.RunFrame();
    }

    [Fact]
    public void ReportWhetherThePlayerHasClosedThem()
    {
        PopUp popup = Open<PopUp>("errorPopup");
        List<bool> closedByPlayer = [];
        popup.OnDeactivateClose += closedByPlayer.Add;

        popup.HideCloseButton(true);
        popup.OnNavigation();
        game.Run(MOMENT);
        Assert.True(popup.SceneObject.IsActive);

        popup.HideCloseButton(false);
        popup.OnNavigation();
        game.Run(MOMENT);
        Assert.False(popup.SceneObject.IsActive);

        Open<PopUp>("errorPopup");
        queue.Close(popup);
        game.Run(MOMENT);
        Assert.Equal([true, false], closedByPlayer);
    }

    /// <summary>The second of two quick taps must not close the popup's next showing.</summary>
    [Fact]
    public void StayOpenWhenOnlyTheShowingBeforeWasClosedTwice()
    {
        PopUp popup = Open<PopUp>("errorPopup");
        popup.Deactivate(0.1f);
        popup.Deactivate(0.3f);
        game.Run(0.2f);
        Assert.False(popup.SceneObject.IsActive);

        Open<PopUp>("errorPopup");
        game.Run(MOMENT);
        Assert.True(popup.SceneObject.IsActive);
    }

    /// <summary>Popups may shrink while they close, and must be back to full size when they open again.</summary>
    [Theory]
    [InlineData("errorPopup")]
    [InlineData("InboxPopup")]
    public void ComeBackAsLargeAsBefore(string name)
    {
        PopUp popup = Open<PopUp>(name);
        game.Run(MOMENT);
        float[] before = Sizes();
        popup.Close();
        game.Run(MOMENT);
        Open<PopUp>(name);
        game.Run(MOMENT);
        Assert.All(Sizes().Zip(before), size => Assert.Equal(size.Second, size.First, 0.1f));

        float[] Sizes() => [.. popup.SceneObject.GetAllBelow<Engine.Rect>().Select(part => part.Transform.LocalScale.X)];
    }

    [Fact]
    public void RemoveTheListenersOfOneShowing()
    {
        var popup = (RateUsPopup)game.Await(queue.FindAsync("rateus_popup"))!;
        List<string> heard = [];
        popup.WhileOpen(popup.OnRateSelected, stars => heard.Add($"{stars} stars")).OnceClosed(() => heard.Add("closed"));
        for (int time = 0; time < 2; time++)
        {
            Open<RateUsPopup>(popup.id);
            game.Click(popup.rateUsStars[3]);
            game.Click(popup.actionButton!);
            game.Run(1f);
        }

        Assert.Equal(["4 stars", "closed"], heard.Order());
    }

    [Fact]
    public void CloseWhenTheirTimeIsOver()
    {
        Timer timer = queue.Add<Timer>();
        timer.StartTimer(3);
        game.RunFrame();
        PopUp popup = game.Await(queue.FindAsync("outOfEnergyPopup"))!;
        game.Await(popup.Builder().WithTitleText("Soon").WithTimer(timer).Render());
        Open<PopUp>(popup.id);
        game.Run(1f);
        Assert.Equal(("Soon", "00:02"), (popup.bodyTextHolder!.textEl.Text, popup.timeText!.Text));
        game.Run(2.5f);
        Assert.False(popup.SceneObject.IsActive);
    }

    [Fact]
    public void StayOpenLongerWhenTheyGetANewText()
    {
        TextPopup message = Open<TextPopup>("updateBet");
        game.Run(1f);
        message.Render("5");
        game.Run(1f);
        Assert.Equal("x5", message.text!.Text);
        Assert.True(message.SceneObject.IsActive);
        game.Run(1f);
        Assert.False(message.SceneObject.IsActive);
    }

    /// <summary>A message locks nothing, so the board could be pressed on while the next popup waits unseen.</summary>
    [Fact]
    public void GiveWayAtOnceIfTheyAreOnlyMessages()
    {
        TextPopup message = Open<TextPopup>("updateBet");
        PopUp first = Open<PopUp>("errorPopup");
        Assert.Equal((false, true), (message.SceneObject.IsActive, first.SceneObject.IsActive));

        // This time the message lies over a popup, and moves up when that one closes.
        Open<TextPopup>("updateBet");
        PopUp second = Open<PopUp>("outOfEnergyPopup");
        queue.Close(first);
        game.RunFrame();
        Assert.Equal((false, true), (message.SceneObject.IsActive, second.SceneObject.IsActive));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void TakeAnAnswerOnceUnlessTheyAreRetryable(bool isRetryable, int answers)
    {
        var popup = (DynamicPopup)game.Await(queue.FindAsync("updateAppPopup"))!;
        List<string> heard = [];
        popup.OnConfirmClicked += heard.Add;
        popup.OnCancelClicked += heard.Add;
        popup.OnRedirect.Add(heard.Add);
        popup.Render(isCloseAvailable: true, isCloseAfterUpdateClick: false, isRetryable, "Look <link=\"there\">there</link>", "a page");
        Open<DynamicPopup>(popup.id);

        game.Click(popup.confirmButton!);
        game.Click(popup.confirmButton!);
        game.Click(popup.close!);
        game.Run(MOMENT);

        string[] once = ["a page", "update_to_new_version"];
        Assert.Equal([.. Enumerable.Repeat(once, answers).SelectMany(answer => answer), "update_version_cancel"], heard);
        Assert.False(popup.SceneObject.IsActive);
    }

    [Fact]
    public void ShowThePriceThatHasToBeConfirmed()
    {
        var popup = (ConfirmationItemPopUp)game.Await(queue.FindAsync("confirmationItemPopUp"))!;
        int confirmed = 0;
        popup.OnConfirmed.Add(() => confirmed++);
        game.Await(popup.Render(1234, isInTutorial: true, "", null));
        Open<PopUp>(popup.id);
        Assert.Equal(("Confirm", "1.23K"), (popup.header.Text, popup.price.Text));

        // The tutorial's question can't be declined.
        popup.OnNavigation();
        game.Click(popup.finalFinishButton);
        game.Run(MOMENT);
        Assert.Equal((1, true), (confirmed, popup.SceneObject.IsActive));

        game.Await(popup.Render(1234, isInTutorial: false, "", null));
        game.Click(popup.closeFinishNowButton);
        game.Run(MOMENT);
        Assert.False(popup.SceneObject.IsActive);
    }

    [Fact]
    public void RememberTheLastSeenRunOfAFeature()
    {
        Preferences seen = game.Host.Preferences;
        seen.SetText("LiveopsPopupTracker_Dice", "spring");
        Assert.True(seen.HasSeenFeature("Dice", "spring"));
        seen.SetFeatureAsSeen("Dice", "summer");
        Assert.True(seen.HasSeenFeature("Dice", "summer"));
        Assert.False(seen.HasSeenFeature("Dice", "spring"));
        Assert.False(seen.HasSeenFeature("Trail", "summer"));
    }

    public void Dispose() => game.Dispose();

    private T Open<T>(string id) where T : PopUp
    {
        var popup = (T)game.Await(queue.FindAsync(id))!;
        queue.Open(popup).Forget("Opening a popup");
        game.Run(MOMENT);
        return popup;
    }
}
