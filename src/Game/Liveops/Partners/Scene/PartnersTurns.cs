using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;
using Stop = Kestrane.Tolvik.TrailPrize;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>Turns at a house: the wheel decides how many planks the player brings, and between turns the partner's progress is shown.</summary>
internal sealed class PartnersTurns(EventFrame frame, TitleData titleData, PartnersEventsManager partners, PartnersSceneManager scene)
    : WheelGame<PartnersCanvas>(frame, titleData)
{
    /// <summary>The pause between two updates of the partner, so that the player's own turns aren't crowded out when both build at once.</summary>
    private const float SECONDS_BETWEEN_OTHERS = 6f;
    private const string UPDATE_PARTNER_SCORE_ERROR = "update_partner_score_error";

    private PartnersPlot? plot;

    /// <summary>Runs since the partner's planks were last shown.</summary>
    private Task pause = Task.CompletedTask;
    private bool isWaiting;

    /// <summary>The button was pressed while the partner's planks were shown. The turn follows them.</summary>
    private bool isSpinWanted;

    /// <summary>The score of both partners at this house, as the player currently sees it.</summary>
    private PartnershipScore seen = new(0, 0);

    /// <summary>The partner at whose house the player is; null when the player sees all houses.</summary>
    public string? FocusedPartnerUserId { get; private set; }

    protected override ITrailEvent Run => Event;
    protected override bool IsNextTurnWanted => base.IsNextTurnWanted || isSpinWanted;
    protected override EventType OutOfTokensEventType => EventType.OutOfPartnersSpinTokens;

    /// <summary>The run is never null here, because it doesn't end during a visit.</summary>
    private Partners Event => partners.Event!;
    private PartnershipScore Score => Event.Scores.GetPartnershipScore(FocusedPartnerUserId!)!;

    public void BeginVisit(PartnersCanvas canvas)
    {
        (plot, FocusedPartnerUserId, pause, isWaiting) = (null, null, Task.CompletedTask, false);
        Begin(canvas);
    }

    public void EndVisit() => End();

    /// <summary>Enters a house. The partner's new planks are shown first.</summary>
    public async Task ZoomIn(PartnersPlot focused, string partnerUserId)
    {
        (plot, FocusedPartnerUserId, IsOver) = (focused, partnerUserId, false);
        ShowHouse();
        ShowTokens();

        // The last turn at another house has left the wheel locked.
        Wheel.SetBusy(false);
        partners.SendInMiniGame("minigame_opened");
        await Canvas.LookAt(focused);
        await PlayBetween();
        if (FocusedPartnerUserId != null)
            OfferWhenNothingIsLeft();
    }

    public void ZoomOut()
    {
        Wheel.TurnAutoPlayOff();
        (plot, FocusedPartnerUserId, pause, isSpinWanted) = (null, null, Task.CompletedTask, false);
    }

    /// <summary>Shows the partner's new planks. During a turn or an offer they wait until it is over.</summary>
    public void PartnerScoreUpdated()
    {
        if (!IsTurnInProgress)
            PlayBetween().Forget("Showing a partner's planks");
    }

    /// <summary>Describes a house for reports, whether the player is there or not.</summary>
    public IEnumerable<(string Key, object? Value)> GetMiniGameState(string partnerUserId, int? milestoneLocation)
    {
        PartnershipScore score = partnerUserId == FocusedPartnerUserId
            ? seen : Event.Scores.GetPartnershipScore(partnerUserId) ?? new PartnershipScore(0, 0);
        return
        [
            .. DescribeState(score.Location, milestoneLocation), ("partnership_id", Event.Scores.PartnerUserIds.ToList().IndexOf(partnerUserId)),
            ("partner_nakama_id", partnerUserId), ("user_score", score.UserScore), ("partner_score", score.PartnerScore),
        ];
    }

    /// <summary>Returns the stretch of the trail that holds the location: its start, and the milestone at its end.</summary>
    public (int Start, TrailPrize Next) FindStretch(int location)
    {
        TrailPrize[] milestones = Milestones;
        int next = Array.FindIndex(milestones, milestone => location < milestone.Location) is >= 0 and int found ? found : milestones.Length - 1;
        return (next > 0 ? milestones[next - 1].Location : 0, milestones[next]);
    }

    protected override async Task<(int Steps, List<Stop> Stops)> StartSpin(int bet)
    {
        isSpinWanted = false;
        PartnersMiniGame match = Event.MiniGame!;
        int points = await match.Spin(FocusedPartnerUserId!, bet);
        return (points, match.GetTurnResult(FocusedPartnerUserId!, points * bet, isPartnerProgress: false));
    }

    protected override Task PerformPlayerMovement(IReadOnlyList<TrailPrize> stops, int bet, int spinResult) => Build(stops, isPartnerProgress: false);

    protected override async Task PlayOthers()
    {
        isSpinWanted = false;
        while (FindNews() is { } score)
        {
            // The last plank needs no pause, because no turn can follow it.
            bool isLast = score + Score.UserScore >= Event.TrailLength - 1;
            if ((!pause.IsCompleted && !isLast) || Frame.Router.popUps.HasEventInStack(OutOfTokensEventType))
            {
                PlayLater().Forget("Showing a partner's planks");
                return;
            }

            pause = Frame.Clock.Delay(SECONDS_BETWEEN_OTHERS, Canvas.UntilDestroyed);
            PlayButton button = Wheel.spinButton;
            button.OnButtonDown.Add(RememberPress);
            await PlayTurn(() => CatchUp(FocusedPartnerUserId!, score), UPDATE_PARTNER_SCORE_ERROR);
            button.OnButtonDown.Remove(RememberPress);
        }
    }

    protected override async Task<bool> JoinAnew()
    {
        await scene.JoinMatch();
        ShowHouse();
        return FocusedPartnerUserId != null && !Event.IsBuilt(FocusedPartnerUserId);
    }

    protected override void SetSceneInteractable(bool isInteractable) => Canvas.SetInteractable(isInteractable);

    /// <summary>Goes back to all houses when this one is finished, or the connection is lost.</summary>
    protected override Task Finish() => scene.ZoomOut();

    protected override void TellShortage(long bet, bool isOnArrival) =>
        partners.TellShortage(OutOfTokensEventType, bet, isOnArrival);

    protected override Task AnswerShortage() => scene.AnswerShortage(
        () => partners.OfferMore(OutOfTokensEventType, Bet.value), Bet, () => Tokens, Partners.CURRENCY_ID, Event.SourceOfTools);

    protected override void Send(string name, params IEnumerable<(string Key, object? Value)> details) =>
        partners.SendInMiniGame(name, details: details);

    protected override void ReportSpin(int steps, IReadOnlyList<TrailPrize> stops) =>
        Send("spin", ("spin_result", steps), ("reward", RewardsJson.ConvertToRewardsJson(CalculateTurnRewards(stops))));

    /// <summary>Returns the partner's score, if it is new to the player and can be shown now; otherwise null.</summary>
    private int? FindNews() => Canvas.Exists() && !IsOver && !IsTurnInProgress && FocusedPartnerUserId is { } partner
        && Event.Scores.GetPendingUpdate(partner) is var score && score > Score.PartnerScore ? score : null;

    private void RememberPress() => isSpinWanted = true;

    private async Task PlayLater()
    {
        if (isWaiting)
            return;

        isWaiting = true;
        try
        {
            await pause;
            await Frame.Router.popUps.WaitForChain(OutOfTokensEventType);
        }
        finally
        {
            isWaiting = false;
        }

        await PlayBetween();
    }

    /// <summary>Shows the partner's planks between turns, and then the turn that the player or auto-play wants.</summary>
    private async Task PlayBetween()
    {
        await PlayOthers();
        if (Canvas.Exists() && IsNextTurnWanted)
            SpinClicked();
    }

    /// <summary>Shows the partner's new planks. They bring the player the same prizes as the player's own.</summary>
    private async Task CatchUp(string partner, int score)
    {
        PartnersMiniGame match = Event.MiniGame!;
        int planks = score - Score.PartnerScore;
        await match.Update(partner, score);
        List<Stop> stops = match.GetTurnResult(partner, planks, isPartnerProgress: true);
        TrailPrize[] shown = Bank(stops, paid: 1);
        Send("partner_spin_update", ("spin_result", planks), ("reward", RewardsJson.ConvertToRewardsJson(CalculateTurnRewards(shown))));
        TakeTokens(shown);
        await Build(shown, isPartnerProgress: true);
    }

    private async Task Build(IReadOnlyList<TrailPrize> stops, bool isPartnerProgress)
    {
        foreach (TrailPrize stop in stops)
        {
            int planks = stop.Location - seen.Location;
            seen = isPartnerProgress ? seen with { PartnerScore = seen.PartnerScore + planks } : seen with { UserScore = seen.UserScore + planks };
            Task growing = plot!.Grow(planks, stop.Location, Event.TrailLength - 1, isPartnerProgress, Wheel.Speed);
            (isPartnerProgress ? Canvas.partnerScoreCounter : Canvas.userScoreCounter).IncreaseValue(planks, 1);
            Canvas.progressBar.FillUpToScore(stop.Location).Forget("Showing a barn's progress");
            await growing;
            await GrantStopReward(stop, isPartnerProgress);
        }
    }

    private async Task GrantStopReward(TrailPrize stop, bool isPartnerProgress)
    {
        if (stop.Type is not (TrailPrizeType.Milestone or TrailPrizeType.GrandPrize))
            return;

        bool isLast = stop.Type == TrailPrizeType.GrandPrize;
        var progress = ("is_partner_progress", (object?)(isPartnerProgress ? "True" : "False"));
        partners.SendInMiniGame(isLast ? "minigame_completed" : "reached_milestone", stop.Location, [progress]);
        if (isLast)
            IsOver = true;
        else
            partners.SendInMiniGame("new_milestone_began", details: [progress]);

        await OpenGiftPopupAndWaitUntilClosed(stop, isLast ? GiftPopup.GiftEnum.FourthGift : GiftPopup.GiftEnum.SecondGift, plot!.Celebrate);
        if (!isLast)
            Canvas.progressBar.ShowCurrentMilestoneTooltip();
        partners.SendInMiniGame(isLast ? "minigame_reward_collected" : "milestone_reward_collected", stop.Location, [progress]);
    }

    private void ShowHouse()
    {
        seen = Score;
        Canvas.userScoreCounter.SetValue(Score.UserScore, 0);
        Canvas.partnerScoreCounter.SetValue(Score.PartnerScore, 0);
        plot!.Show(Score.Location, Event.TrailLength - 1, hasNews: false);
        Canvas.RenderProgress(Milestones, Score.Location);
    }
}
