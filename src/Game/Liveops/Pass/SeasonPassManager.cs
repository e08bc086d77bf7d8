using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The season pass: every step of a bet makes its vine grow. Prizes are claimed in its popup, and granted when that is closed. Prizes that
/// are left at the season's end wait until the player collects them, also during the next season.
/// </summary>
public sealed class SeasonPassManager : TimedEvent<SeasonPass>, IFeature, IVirtualCurrencyHandler, IBundleItemOwner
{
    /// <summary>The name of the vine's popup, and the id of the badge.</summary>
    internal const string SEASON_PASS = "season_pass";
    private const string SP_LIVEOPS = "SeasonPass", SP_BANK_CURRENCY_ID = Currencies.PASS_SAVINGS, ENTRY_POPUP_ID = "season_pass_entry";

    private readonly PassPrizes prizes;
    private readonly PassReports reports;
    private readonly GoldenTicket ticket;
    private readonly VineVisits visits;
    private readonly LastSeason lastSeason;
    private SeasonPassBadge badge = null!;

    /// <summary>The points in the server's last answer. They include turns whose own answer was lost.</summary>
    private int countedPoints;
    private bool isGivingPoints;

    /// <summary>Prizes of completed missions that the player hasn't seen yet.</summary>
    private readonly List<PrizeBundle> won = [];
    private Dictionary<string, long> bankWhenPaid = [];

    /// <summary>The last season was over when the game started. Its savings are then fixed, but the bank may have been read before.</summary>
    private bool wasOverAtStart;

    public SeasonPassManager(EventFrame frame, ShopManager shop, FeatureOffers offers, GemPrices worth, Characters characters)
        : base(frame, SP_LIVEOPS)
    {
        prizes = new PassPrizes(frame);
        reports = new PassReports(this, frame, prizes);
        ticket = new GoldenTicket(frame, this, prizes, reports, shop);
        visits = new VineVisits(frame, this, ticket, prizes, reports, characters);
        lastSeason = new LastSeason(frame, this, ticket, prizes, reports, offers, worth);
        frame.Turns.OnAnswered += Count;
        frame.Turns.StepDetails.Add(reports.DescribeForStep);
        frame.Prizes.AddOwner(GoldenTicket.PREMIUM_TICKET, this);
        frame.Prizes.AddOwner(GoldenTicket.LAST_CHANCE_TICKET, this);
    }

    public override string CurrencyItemId => SP_BANK_CURRENCY_ID;

    protected override bool IsBusy => isGivingPoints || visits.HasClaims || IsPremiumFlowActive || IsRewardClaimFlowActive;

    /// <summary>True from the arrival of the ticket until the last lock has opened.</summary>
    public bool IsPremiumFlowActive => ticket.IsUnlocking;
    public bool IsRewardClaimFlowActive => prizes.IsHandingOut;
    public bool IsLivePassPremium => Event is { IsUserPremium: true };

    /// <summary>The vine that the player looks at; null if they don't.</summary>
    internal PassPopup? OpenVine => visits.Open;

    string IFeature.LoadPhase => "seasonPassManager.Init";

    async Task IFeature.Load() => wasOverAtStart = await lastSeason.Fetch();

    public bool HasCompletedSeasonPass() => lastSeason.CanBeCollected;

    /// <summary>Returns the first of the popups in which the player collects the remaining prizes. The others follow by themselves.</summary>
    public Task<PopUp?> RenderCompletedPopup() => lastSeason.Render();

    /// <summary>Returns whether the player has an unused ticket, for example one that was won while there was no pass.</summary>
    public Task<bool> HasPremiumTicket() => ticket.IsOwned(GoldenTicket.PREMIUM_TICKET);

    /// <summary>Announces a ticket that has arrived, and turns the vine golden afterwards.</summary>
    public Task<PopUp?> SetupPremiumPopup() => ticket.Announce();

    public Task Receive(IBundleItem item, PrizeOccasion occasion) =>
        item.Id == GoldenTicket.LAST_CHANCE_TICKET ? lastSeason.CollectLastChance() : ticket.Receive(occasion);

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
        reports.Send(PassReports.ANALYTICS_EVENT_START_POPUP);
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
        router.prizeGranter.Add(GoldenTicket.PREMIUM_PRIZE_ID, "goldPass", "chestGold", badge.goldTarget);
        badge.OnClick.Add(OpenCompletedWithoutSeason);
        router.board.OnTurnEnded.Add(GivePoints);
        if (wasOverAtStart)
            Frame.Router.TakeOverBalances(Player).Forget("Reading the savings of the season pass");

        ShowLastSeason();
    }

    protected override void Open(bool isFirstTime)
    {
        if (isFirstTime)
            reports.Send(PassReports.ANALYTICS_EVENT_JOINED);
    }

    protected override void End()
    {
        countedPoints = 0;
        if (Event!.GetSecondsRemaining(Player.ServerTime) <= 1)
            lastSeason.Complete().Forget("Looking for unclaimed prizes of the last season pass");
        OpenVine?.Close();
    }

    protected override Task<PopUp?> RenderPopup() => visits.Render();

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
        if ((await RenderCompletedPopup() ?? await RenderVine()) is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Returns the vine, filled but not opened.</summary>
    internal Task<PopUp?> RenderVine() => base.RenderEntryPopup();

    /// <summary>Fills a small popup with the season's pictures.</summary>
    internal async Task<PopUp?> RenderNote(string id, SeasonPass? pass)
    {
        PopUp? popup = await Frame.Router.popUps.FindAsync(id);
        if (popup != null)
            await Frame.Router.popUps.TryWithLoader(() => popup.Render(pass?.DynamicImages, titleText: null, buttonText: null, timer: null));
        return popup;
    }

    /// <summary>Call this whenever something that the badge shows has changed.</summary>
    internal void ShowProgress() => RenderBadge();

    internal void TurnBadgeGolden(SeasonPass pass) => badge.ShowState(isPremium: true, pass.AreAllMissionsCompleted, isNew: true);

    /// <summary>Keeps the badge until everything is collected. The next season takes it over when it begins.</summary>
    internal void ShowLastSeason()
    {
        if (Event != null)
            return;

        if (lastSeason.Pass is not { } season)
        {
            HideBadge();
            return;
        }

        badge.Render(new Dictionary<string, object?> { ["id"] = SEASON_PASS });
        badge.Lock(isLocked: false);
        badge.ShowState(season.IsUserPremium, areAllMissionsCompleted: false);
        badge.ToggleBadge(show: true, season.ClaimableRewardsCounter is > 0 and var claimable ? claimable : 1);
    }

    private void OpenCompletedWithoutSeason()
    {
        if (Event == null && !Frame.UiEvents.IsBlocked)
            lastSeason.Open().Forget("Collecting the prizes of a completed season");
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
        if (!IsInProgress() || await RenderVine() is not { } pass)
            return;

        await Frame.Router.popUps.OpenAndBlockUntilDeactivated(pass);
        await WaitWhile(() => IsRewardClaimFlowActive);
    }

    private void Count(ProcessTurnResult answer)
    {
        // The server may have counted the turn just before the season's end, and its answer comes after that.
        if (answer.season_pass is not { } told || Event == null)
            return;

        countedPoints = told.score;
        foreach ((string code, long saved) in told.saved)
            Player.virtualCurrency[code] = saved;
        if (won.Count == 0)
            bankWhenPaid = Player.virtualCurrency;
        won.AddRange(told.prizes);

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
            {
                await Grow(pass, countedPoints - pass.GaeBase.Total);
                await GrantWon(pass);
            }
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
                reports.ReportBar(pass, mission);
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

    /// <summary>
    /// Grants what missions bring besides savings and leaves. The savings are counted already, and the presents of leaves are claimed.
    /// </summary>
    private async Task GrantWon(SeasonPass pass)
    {
        Dictionary<string, long> bank = bankWhenPaid;
        var prizes = new PrizeBank(pass.Bank.Codes.ToHashSet());
        IEnumerable<CatalogItem> due = won.Select(Frame.Catalog.NewCatalogItemFromBundle)
            .Where(prize => prize.BundleItems is not [SeasonPassMilestone] || prize.GetVirtualCurrencies().Count > 0);
        prizes.Add([.. due], pass.GaeBase.VCMultipliersId, bet: 1);
        won.Clear();
        if (prizes.Items.Count == 0)
            return;

        await Frame.Prizes.GrantPrizes(prizes, RewardGainSource.SeasonPass);
        await Frame.Prizes.CheckBank(bank);
    }

    /// <summary>Opens the vine with the honey pot when the last leaf has grown and the board is quiet.</summary>
    private async Task OpenWhenQuiet()
    {
        if (Frame.Router.buildButton.IsAutoPlayOn)
            Frame.AutoPlay.StopAutoPlay();
        await WaitForBoard();
        await WaitWhile(() => Frame.UiEvents.IsBlocked || !Frame.Router.popUps.IsQuiet);
        visits.IsBankNew = true;
        if (IsAvailable() && lastSeason.Pass == null)
            await Press();
    }
}
