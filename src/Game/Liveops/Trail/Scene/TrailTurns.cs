using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Stop = Kestrane.Tolvik.TrailPrize;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>Turns on the river: the wheel decides how far the player hops or flies.</summary>
internal sealed class TrailTurns(EventFrame frame, TitleData titleData, TrailEventsManager trail, TrailSceneManager scene)
    : WheelGame<TrailCanvas>(frame, titleData)
{
    private const string COMPLETE_POPUP_ID = "trailCompletePopup";
    private const float AFTER_DOUBLE = 0.6f;

    protected override ITrailEvent Run => River;
    protected override EventType OutOfTokensEventType => EventType.OutOfSpinTokens;

    /// <summary>The run is never null here, because it doesn't end during a visit.</summary>
    private Trail River => trail.Event!;

    public async Task BeginVisit(TrailCanvas canvas, string animal)
    {
        TrailGameConfig config = River.TrailGameConfig;
        var view = new TrailViewModel(
            River.TrailLength, River.EventConfig.pattern_length, River.GetCurrentLocation(), ToViewTrailPrizeDict(config.path_pattern),
            ToViewTrailPrizeDict(config.trail_milestones), config.tile_addressables, config.grand_prize_tile_addressable);
        await canvas.gamePlay.Render(view, animal);
        canvas.RenderProgress(Milestones, River.GetCurrentLocation());
        Begin(canvas);
    }

    /// <summary>Unlocks the controls when the player stands on their stone.</summary>
    public void Open()
    {
        Canvas.controls.IsInteractable = Canvas.wheel.spinButton.isInteractable = true;
        if (River.IsCompleted)
            Finish().Forget("Leaving the spring");
        else
            OfferWhenNothingIsLeft();
    }

    public void EndVisit() => End();

    public IReadOnlyDictionary<string, object?>? GetGrandPrize() => DescribeGrandPrize();

    /// <summary>Uses the location that the player sees, or outside the scene the server's.</summary>
    public IEnumerable<(string Key, object? Value)> GetSceneState(int? milestoneLocation)
    {
        int location = Canvas.Exists() ? Canvas.gamePlay.CurrentLocation : Math.Max(0, River.GetCurrentLocation());
        return [("trail_current_location", location), .. DescribeState(location, milestoneLocation)];
    }

    protected override async Task<(int Steps, List<Stop> Stops)> StartSpin(int bet)
    {
        int steps = await River.SpinWheel(bet);
        return (steps, River.GetTurnResult(steps, bet));
    }

    protected override async Task PerformPlayerMovement(IReadOnlyList<TrailPrize> stops, int bet, int spinResult)
    {
        bool isMega = spinResult == River.TrailGameConfig.wheel_slice_results.Max();
        foreach (TrailPrize stop in stops)
        {
            await Canvas.gamePlay.MoveTo(stop, bet, isMega, Wheel.Speed);
            Canvas.progressBar.FillUpToScore(stop.Location).Forget("Showing the player's progress on the river");
            await GrantStopReward(stop);
        }
    }

    protected override async Task<bool> JoinAnew()
    {
        await scene.JoinMatch();
        Canvas.gamePlay.player.Put(River.GetCurrentLocation());
        Canvas.RenderProgress(Milestones, River.GetCurrentLocation());
        return !River.IsCompleted;
    }

    protected override void SetSceneInteractable(bool isInteractable) => Canvas.controls.IsInteractable = isInteractable;

    protected override Task Finish() => scene.Leave(River.IsCompleted ? "trailCompleted" : "trailFailed", hasFailed: !River.IsCompleted);

    protected override void TellShortage(long bet, bool isOnArrival) =>
        trail.TellShortage(OutOfTokensEventType, bet, isOnArrival);

    protected override Task AnswerShortage() => scene.AnswerShortage(
        () => trail.OfferMore(OutOfTokensEventType, Bet.value), Bet, () => Tokens, Trail.CURRENCY_ID, River.SourceOfTools);

    protected override void Send(string name, params IEnumerable<(string Key, object? Value)> details) => trail.SendInScene(name, details: details);

    protected override void ReportSpin(int steps, IReadOnlyList<TrailPrize> stops) => trail.SendSpin(
        steps, stops.Any(stop => stop.Type == TrailPrizeType.Double), steps == River.TrailGameConfig.wheel_slice_results.Max(),
        CalculateTurnRewards(stops));

    private async Task GrantStopReward(TrailPrize stop)
    {
        switch (stop.Type)
        {
            case TrailPrizeType.Bundle:
                Canvas.prizeGranter.KeepItems(stop.Rewards, stop.Currencies, Canvas.gamePlay.player.Transform).Forget("Showing a pack that was won");
                await Canvas.GrantPrizes(stop.Currencies);
                break;
            case TrailPrizeType.Double:
                Canvas.Shout("x2", Weight.Great);
                await Frame.Clock.Delay(AFTER_DOUBLE / Wheel.Speed, Canvas.UntilDestroyed);
                break;
            case TrailPrizeType.Milestone:
                trail.SendInScene("reached_milestone", stop.Location);
                trail.SendInScene("new_milestone_begun");
                await OpenGiftPopupAndWaitUntilClosed(stop, GiftPopup.GiftEnum.ThirdGift, Canvas.gamePlay.player.Cheer);
                Canvas.progressBar.ShowCurrentMilestoneTooltip();
                trail.SendInScene("milestone_reward_collected", stop.Location);
                break;
            case TrailPrizeType.GrandPrize:
                IsOver = true;
                Wheel.TurnAutoPlayOff();
                trail.SendCompleted(stop);
                await OpenGiftPopupAndWaitUntilClosed(stop, GiftPopup.GiftEnum.FourthGift, Canvas.gamePlay.player.Cheer);
                await Frame.Router.popUps.OpenAndBlockUntilDeactivated(COMPLETE_POPUP_ID);
                break;
        }
    }
}
