using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A contest for a rank on a leaderboard. Treasures and raids bring points; with enough points the player joins a leaderboard, and the rank
/// at the end brings a prize.
/// </summary>
public abstract partial class TournamentManager
    : BarEvent<Tournament>, IFeature, IBucketItemHandler, IVirtualCurrencyHandler, ISocialRewardGranter
{
    private const string TOURNAMENT_POPUP_ID = "tournament", RACE_POPUP_ID = "tournamentRace", ENTRY = "Entry", INFO = "Info";

    private const string COLLECT = "collect_tournament_gae";

    /// <summary>Follows the currency's code in the name of a race's flights.</summary>
    private const string RACE = "Race";

    private readonly string currencyID, collectableID, loadPhase;

    /// <summary>There are two badges because cups and races can run in either slot.</summary>
    private TournamentBadge cupBadge = null!, raceBadge = null!;

    /// <summary>The rank that the player saw last, so that the popup can show the change.</summary>
    private int seenRank;

    /// <param name="liveopsId">"TournamentA" or "TournamentB".</param>
    /// <param name="currencyId">The currency code of the points.</param>
    /// <param name="loadPhase">See <see cref="IFeature.LoadPhase"/>.</param>
    private protected TournamentManager(EventFrame frame, string liveopsId, string currencyId, string loadPhase) : base(frame, liveopsId)
    {
        (currencyID, this.loadPhase) = (currencyId, loadPhase);
        collectableID = $"tournament_{char.ToLowerInvariant(liveopsId[^1])}_collectable";
    }

    public override string CurrencyItemId => currencyID;
    public override string[] BucketItemIds => [collectableID];

    protected override string PointsId => currencyID;
    protected override string ConfigurationName => "Tournament";

    /// <summary>Each reel knows the contests' treasures.</summary>
    protected override string? TreasurePicture => null;

    /// <summary>Cups and races share one source, because their treasure is worth the same.</summary>
    protected override string FindSource(string collectableId) => COLLECT;

    /// <summary>The prize for the rank isn't collected yet.</summary>
    protected override bool IsBusy => Event?.WasPlayerJoined() == true;

    private string PopupId => Event!.IsRace ? RACE_POPUP_ID : TOURNAMENT_POPUP_ID;

    string IFeature.LoadPhase => loadPhase;

    Task IFeature.Load() => LookForResult();

    /// <summary>False as soon as there is a result, because the server's clock may end the tournament a moment before the game's does.</summary>
    public override bool IsAvailable() => base.IsAvailable() && result == null;

    /// <summary>True once in each run.</summary>
    public override bool ShowEntryPopup() => IsAvailable() && !HasSeenLiveopsPopup();

    public Task GrantSocialReward(Raid raid) => raid.tournRewardsGranted.TryGetValue(LiveopsID, out SocialGameReward? told)
        ? GrantPoints(raid.FindRewardType().ToString(), told, Configuration.SecondsAfterRaid)
        : Task.CompletedTask;

    protected override void Bind(Router router)
    {
        Badge = cupBadge = router.Put(Place.Left2, $"tournament{LiveopsID[^1]}Badge", new ContestBadgeLayout("trophy", "Cup"));
        raceBadge = router.Put(Place.Left2, $"race{LiveopsID[^1]}Badge", new ContestBadgeLayout("boat", "Race"));
        raceBadge.CountsBeside(Spot.Right);
        Follow(raceBadge);
        router.prizeGranter.Add(currencyID + RACE, LiveopsID + "Points", "boat", raceBadge.Counter!);
        Timer.OnTimerFinish.Add(() => Award().Forget($"Fetching the result of {LiveopsID}"));
        if (!isResultKnown)
            ShowLateResult().Forget($"Fetching the result of {LiveopsID} again");
    }

    protected override void Show()
    {
        (Badge, TournamentBadge other) = Event!.IsRace ? (raceBadge, cupBadge) : (cupBadge, raceBadge);
        other.Hide();
        base.Show();
        FollowBar(Bar!);
        Report(ANALYTICS_PLAYER_JOINED);
        if (Event.WasPlayerJoined())
            UpdateRank().Forget("Fetching the player's rank");
    }

    /// <summary>The points fly as the contest's own picture, those of a race too.</summary>
    protected override void DressFlights()
    {
        base.DressFlights();
        Frame.Router.prizeGranter.Dress(currencyID + RACE, Event!.DynamicImages);
    }

    /// <summary>The next run begins without a rank.</summary>
    protected override void End()
    {
        base.End();
        seenRank = 0;
        (Badge as TournamentBadge)?.rankCounter?.Hide();
    }

    /// <summary>Marks the badge when a result can be collected.</summary>
    protected override void RenderBadge()
    {
        base.RenderBadge();
        (Badge as Sticker)?.ToggleBadge(result != null, 1);
    }

    /// <summary>The badge shows no balance, because points can't be spent.</summary>
    protected override Dictionary<string, object?> DescribeBadge()
    {
        Dictionary<string, object?> badge = base.DescribeBadge();
        (badge["show_counter"], badge["counterAmount"]) = (Event!.IsRace && Event.TotalScore > 0, (long)Event.TotalScore);
        badge["show_timer"] = result == null;
        if (Event.IsRace)
            badge.Remove("score");
        return badge;
    }

    protected override async Task Fill(GaeBarHandler bar, int points, List<CatalogItem> prizes, float? delayTime)
    {
        Tournament contest = Event!;
        bool hasJoined = contest.WasPlayerJoined();
        if (contest.IsRace)
        {
            if (delayTime is float delay)
            {
                await Frame.Router.prizeGranter.GrantPrize(
                    new Dictionary<string, long> { [currencyID + RACE] = points }, Frame.Bars.FindPlayer(), delayTime: delay);
                raceBadge.UpdateAmountReceived(points);
            }
            contest.GrantRaceScore(points);
            RenderBadge();
        }
        else
            await base.Fill(bar, points, prizes, delayTime);

        Report(ANALYTICS_POINTS_COLLECTED, amount: points);
        if (!IsAvailable() || contest != Event)
            return;

        bool isNew = !hasJoined && contest.WasPlayerJoined();
        if (isNew && HasSeenLiveopsPopup())
            JoinBucket();

        if ((isNew || !HasSeenLiveopsPopup()) && await RenderEntryPopup() is { } popup)
            await Frame.Router.popUps.OpenAndBlockUntilDeactivated(popup);
        else if (contest.WasPlayerJoined())
        {
            // The board waits for this grant, and must not wait for the answer.
            UpdateRank().Forget("Fetching the player's rank");
        }
    }

    protected override async Task Press()
    {
        if (result != null)
        {
            await Open(await RenderResult());
            Report(ANALYTICS_POPUP_OPENED);
        }
        else if (IsAvailable())
            await base.Press();
        else
            Badge!.Beat();
    }

    protected override async Task<PopUp?> RenderPopup()
    {
        if (Event is not { } contest)
            return null;

        PopUp? popup = contest.WasPlayerJoined() ? await RenderBoard(contest) : await RenderEntry(contest);
        if (popup != null)
        {
            bool isNew = !HasSeenLiveopsPopup();
            string type = isNew ? "intro" : contest.WasPlayerJoined() ? "leaderboard" : "lobby";
            Report(ANALYTICS_POPUP_OPENED, source: isNew && contest.WasPlayerJoined() ? "join_bucket" : "app_load", type: type);
            if (isNew && contest.WasPlayerJoined())
                JoinBucket();
            popup.OnceClosed(() => Report(ANALYTICS_POPUP_CLOSED, source: "x_button"));
        }
        return popup;
    }

    /// <summary>Called when the player joins a leaderboard, or sees for the first time that they are on one.</summary>
    private void JoinBucket()
    {
        Frame.AutoPlay.StopAutoPlay();
        Report(ANALYTICS_PLAYER_JOINED_BUCKET);
    }

    /// <summary>The server may leave the title empty.</summary>
    private static string Name(string title, bool isRace) => title.Length > 0 ? title : isRace ? "Harbour race" : "Harvest cup";

    private Task Open(PopUp? popup) => popup == null ? Task.CompletedTask : Frame.Router.popUps.Open(popup);

    /// <summary>Explains how to get onto a leaderboard.</summary>
    private Task<PopUp?> RenderEntry(Tournament contest)
    {
        Dictionary<string, object?> bar = Bar!.FillGaeDataForGaeBar();
        bar["currentMission"] = new Dictionary<string, object?> { ["goal"] = contest.MinimumToUnlock };
        bar["milestonesPrize"] = null;
        bar["prizes"] = TournamentBoard.DescribeEntry(contest.IsRace);
        return Explain(contest, ENTRY, bar, contest.TotalScore);
    }

    /// <summary>Shows the sources of points, and the prizes on the way.</summary>
    private async Task ShowInfo(Tournament contest) =>
        await Open(await Explain(contest, INFO, Bar!.FillGaeDataForGaeBar(), contest.GaeBase.Score, hasBar: !contest.IsRace));

    private async Task<PopUp?> Explain(Tournament contest, string kind, Dictionary<string, object?> bar, int score, bool hasBar = true)
    {
        if (await Frame.Router.popUps.FindAsync(PopupId + kind) is not GaePopup popup)
            return null;

        EntryPopupViewModel data = new()
        {
            gaeData = bar,
            showProgressBar = hasBar,
            grandPrizes = Frame.Catalog.FindPrize(contest.Prizes, 1)?.ResolvePrizes(contest.VCMultipliersId, Player.GetLevel(), 1),
        };
        await Frame.Router.popUps.TryWithLoader(() => popup.Render(score, Timer, data));
        (popup as ContestEntryPopup)?.Tell(Name(contest.Title, contest.IsRace), contest.BucketCapacity - 1);
        return popup;
    }

    private async Task<PopUp?> RenderBoard(Tournament contest)
    {
        Popups popUps = Frame.Router.popUps;
        if (await popUps.WithLoader(FetchBoard(contest)) is not { } board)
        {
            // A ranking that would come by itself isn't missed.
            if (IsPressed)
                await popUps.Open(ErrorLayout.ID);
            return null;
        }
        if (await popUps.FindAsync(PopupId) is not TournamentPopup popup)
            return null;

        int before = seenRank;
        ShowRank(board.ownerRecord.rank);
        await popUps.TryWithLoader(() => popup.Render(Name(contest.Title, contest.IsRace), DescribeBoard(contest, board), before, Timer));
        popup.WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(popUps).AvatarTapped)
            .WhileOpen(popup.OnInfoButtonClicked, () => ShowInfo(contest).Forget($"Explaining {LiveopsID}"));
        popup.OnceClosed(() => watched = popup.popupTimer.GetTimer() <= 0f ? contest : null);
        if (popup.HidesBoard)
        {
            popUps.OnPopupOpen(popup, () => Frame.Router.ShowControls(false, popup));
            popup.OnceClosed(() => Frame.Router.ShowControls(true, popup));
        }
        return popup;
    }

    /// <summary>Fetches the leaderboard; null when the server doesn't answer. The game goes on without it.</summary>
    private async Task<TournamentLeaderboard?> FetchBoard(Tournament contest)
    {
        try
        {
            return await contest.GetLeaderboard();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"The board of {LiveopsID} can't be read: {failure.Message}");
            return null;
        }
    }

    private TournamentBoard DescribeBoard(Tournament contest, TournamentLeaderboard board)
    {
        Func<TournamentLeaderboardRecord, Dictionary<string, object?>> describe =
            DescribeWith(rank => Frame.Catalog.FindPrize(contest.Prizes, rank), contest.VCMultipliersId);
        return new TournamentBoard(
            [.. board.records.Select(describe)], describe(board.ownerRecord), contest.BucketCapacity, contest.DynamicImages);
    }

    /// <summary>Returns a function that describes the rows of a table, with the prize for each rank.</summary>
    private Func<TournamentLeaderboardRecord, Dictionary<string, object?>> DescribeWith(Func<int, CatalogItem?> findPrize, string table) =>
        record => TournamentBoard.Describe(record, findPrize(record.rank)?.ResolvePrizes(table, Player.GetLevel(), 1));

    private async Task UpdateRank()
    {
        if (Event is { } contest && await FetchBoard(contest) is { } board && contest == Event)
            ShowRank(board.ownerRecord.rank);
    }

    private void ShowRank(int rank)
    {
        if (rank != seenRank && Badge is TournamentBadge badge)
            badge.UpdateRank(rank);
        seenRank = rank;
    }
}
