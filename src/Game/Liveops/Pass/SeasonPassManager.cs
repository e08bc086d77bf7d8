using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The season pass: every step of a bet makes its vine grow. Prizes are claimed in its popup, and granted when that is closed. Prizes that
/// are left at the season's end wait until the player collects them, also during the next season.
/// </summary>
public sealed partial class SeasonPassManager : TimedEvent<SeasonPass>, IFeature, IVirtualCurrencyHandler
{
    private const string SP_LIVEOPS = "SeasonPass", SP_BANK_CURRENCY_ID = Currencies.PASS_SAVINGS;
    private const string PREMIUM_PRIZE_ID = "GoldPass";
    private const string SEASON_PASS = "season_pass", ENTRY_POPUP_ID = "season_pass_entry", INFO_POPUP_ID = "season_pass_InfoPopup";

    /// <summary>The key for the number of leaves that the player has seen growing.</summary>
    private const string SEEN_LEAVES = "SeasonPass_SeenLeaves";

    private readonly ShopManager shop;
    private readonly FeatureOffers offers;
    private readonly Characters characters;
    private SeasonPassBadge badge = null!;

    /// <summary>The points in the server's last answer. They include turns whose own answer was lost.</summary>
    private int countedPoints;
    private bool isGivingPoints;

    public SeasonPassManager(EventFrame frame, ShopManager shop, FeatureOffers offers, Characters characters) : base(frame, SP_LIVEOPS)
    {
        (this.shop, this.offers, this.characters) = (shop, offers, characters);
        frame.Turns.OnAnswered += Count;
        frame.Turns.StepDetails.Add(DescribeForStep);
        frame.Prizes.AddOwner(PREMIUM_TICKET, this);
        frame.Prizes.AddOwner(LAST_CHANCE_TICKET, this);
    }

    public override string CurrencyItemId => SP_BANK_CURRENCY_ID;

    protected override bool IsBusy => isGivingPoints || claims.Count > 0 || IsPremiumFlowActive || IsRewardClaimFlowActive;

    /// <summary>The vine can still grow.</summary>
    public bool IsInProgress() => IsAvailable() && !Event!.AreAllMissionsCompleted;

    /// <summary>True once in each season.</summary>
    public override bool ShowEntryPopup() => IsInProgress() && !HasSeenLiveopsPopup();

    /// <summary>Explains the pass. The vine itself follows.</summary>
    public override async Task<PopUp?> RenderEntryPopup()
    {
        if (await RenderNote(ENTRY_POPUP_ID, Event) is not { } popup)
            return null;

        Frame.Router.popUps.HoldOnceClosed(popup, ShowFirstTime, "Showing the season pass for the first time");
        SendEvent(ANALYTICS_EVENT_START_POPUP);
        return popup;
    }

    public override void Dispose()
    {
        base.Dispose();
        Frame.Turns.OnAnswered -= Count;
    }

    protected override void Bind(Router router)
    {
        Badge = badge = router.Put(Place.Right1, "passBadge", new PassBadgeLayout());
        router.prizeGranter.Add(PREMIUM_PRIZE_ID, "goldPass", "chestGold", badge.goldTarget);
        badge.OnClick.Add(OpenCompletedWithoutSeason);
        router.board.OnTurnEnded.Add(GivePoints);
        if (wasOverAtStart)
            Frame.Router.TakeOverBalances(Player).Forget("Reading the savings of the season pass");

        ShowCompleted();
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            SendEvent(ANALYTICS_EVENT_JOINED);
    }

    protected override void End()
    {
        countedPoints = 0;
        if (Event!.GetSecondsRemaining(Player.ServerTime) <= 1)
            CompleteSeasonPass().Forget("Looking for unclaimed prizes of the last season pass");
        if (passPopup is { SceneObject.IsActiveInScene: true } open)
            open.Close();
    }

    protected override void RenderBadge()
    {
        base.RenderBadge();
        ShowClaimable();
    }

    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> data = Event!.ConvertToDictionary();
        data["id"] = SEASON_PASS;
        return data;
    }

    protected override async Task Press()
    {
        // The last season comes first, as long as there is anything to collect or to buy.
        if ((await RenderCompletedPopup() ?? await base.RenderEntryPopup()) is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    private void ShowClaimable()
    {
        int claimable = IsAvailable() ? Event!.ClaimableRewardsCounter : 0;
        if (Event is not { IsLocked: false } pass)
            return;

        badge.ToggleBadge(claimable > 0, claimable);
        badge.ShowState(pass.IsUserPremium, pass.AreAllMissionsCompleted);
    }

    private async Task ShowFirstTime()
    {
        if (!IsInProgress() || await base.RenderEntryPopup() is not { } pass)
            return;

        await Frame.Router.popUps.OpenAndBlockUntilDeactivated(pass);
        await WaitWhile(() => IsRewardClaimFlowActive);
    }

    private void Count(ProcessTurnResult answer)
    {
        if (answer.season_pass is not { } told || !IsAvailable())
            return;

        countedPoints = told.score;
        foreach ((string code, long saved) in told.saved)
            Player.virtualCurrency[code] = saved;

        // The answer may arrive after the end of the turn.
        if (!Frame.Router.board.IsTurnInProgress)
            GivePoints();
    }

    private void GivePoints()
    {
        if (!isGivingPoints && countedPoints > Event?.GaeBase.Total)
            Grow().Forget("Moving the season pass forward");
    }

    /// <summary>Fills the bar up to the points that the server has counted. Turns don't wait for this.</summary>
    private async Task Grow()
    {
        isGivingPoints = true;
        try
        {
            while (Event is { } pass && countedPoints > pass.GaeBase.Total)
                await Grow(pass, countedPoints - pass.GaeBase.Total);
        }
        finally
        {
            isGivingPoints = false;
        }
    }

    private async Task Grow(SeasonPass pass, int points)
    {
        badge.UpdateAmountReceived(points);
        MissionHandler bar = pass.GaeBase;
        (int before, int score, int goal) = (bar.Mission, bar.Score, bar.CurrentMission.goal);
        bar.GrantTotalScore(points);
        for (int left = points; left > 0;)
        {
            Mission mission = bar.CurrentMission;
            int step = Math.Min(left, mission.goal - bar.Score);
            left -= step;
            bar.GrantScore(step);
            if (bar.Score == 0)
                ReportBar(pass, mission);
        }

        if (bar.Mission == before)
            return;

        // The badge's bar slides out over the mission bar, which may just be filling.
        await WaitWhile(() => Frame.Router.board.IsGrantingGaeInProgress);
        await badge.gaeBar!.Render(goal, score, new Dictionary<string, object?>());
        await badge.ParticleEffectEnter();
        await badge.gaeBar.IncreaseValue(goal - score, 1, closeCompletedMilestones: false);
        badge.SmallJoy(before);
        await badge.ParticleEffectComplete();
        if (pass != Event)
            return;

        RenderBadge();
        if (before < pass.NonBankMilestones && pass.IsInBankPhase)
            OpenWhenQuiet().Forget("Showing the honey pot");
    }

    /// <summary>Opens the vine with the honey pot when the last leaf has grown and the board is quiet.</summary>
    private async Task OpenWhenQuiet()
    {
        if (Frame.Router.buildButton.IsAutoPlayOn)
            Frame.AutoPlay.StopAutoPlay();
        await WaitForBoard();
        await WaitWhile(() => Frame.UiEvents.IsBlocked || !Frame.Router.popUps.IsQuiet);
        isBankNew = true;
        if (IsAvailable() && completedSeasonPass == null)
            await Press();
    }
}
