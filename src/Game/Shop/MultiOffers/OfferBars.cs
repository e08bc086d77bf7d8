using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The progress bars of multi-offers: each section brings points, and points bring prizes. The bar only shows what the server has already
/// counted and granted.
/// </summary>
public sealed class OfferBars(GaeBars bars) : IFeature
{
    private const string TABLE = "progress_bar";

    private Router router = null!;

    public void OnSceneLoaded(Router router) => this.router = router;

    /// <summary>Shows the offer's current points. The bar is hidden when the offer has none or all its goals are reached.</summary>
    /// <returns>The bar, which takes the points of the sections that are bought from now on.</returns>
    public async Task<GaeBarHandler?> Show(MultiOfferPopup popup, List<MultiOfferItem> offer)
    {
        GaeBarHandler? bar = await Create(offer, popup.gaeBar, offer.Sum(piece => piece.Usages * piece.ScoreReward));
        if (bar != null && popup.gaeBar.Exists())
            await popup.gaeBar.Render(
                bar.FillGaeDataForGaeBar(), bar.GetCurrentScore(), timer: null, isReloaded: false, isWithDelay: false, isLock: false);
        popup.ToggleProgressBar(bar != null);
        return bar;
    }

    /// <summary>Adds the points of a section that was bought while the offer wasn't shown: in a market, or with an earlier payment.</summary>
    public async Task AddUnseen(MultiOfferItem piece, List<MultiOfferItem> offer)
    {
        int points = offer.Sum(each => each.Usages * each.ScoreReward) - piece.ScoreReward;
        if (piece.ScoreReward > 0 && await Create(offer, view: null, points) is { } bar)
            await Fill(bar, piece, showPrizesPopup: router.popUps.OpenPopupsAmount == 0);
    }

    /// <summary>
    /// Adds the points of a section. Completes when the player has collected the prizes they reach. Returns whether the popup has closed for
    /// these prizes.
    /// </summary>
    public async Task<bool> Add(GaeBarHandler bar, MultiOfferPopup popup, MultiOfferItem piece)
    {
        if (piece.ScoreReward < 1)
            return false;

        bool hasPrize = bar.AreMissionsOrMilestoneCompleted(piece.ScoreReward), hasClosed = false;
        bar.OnFinishBarsFilling += MakeRoom;
        try
        {
            await popup.Clock.GameDelay(popup.beforeProgressBarFillDelay, popup.UntilDestroyed);

            // Where another page is open, such as a market, a popup would have to wait until the player leaves it.
            await Fill(bar, piece, showPrizesPopup: popup.SceneObject.IsActive || router.popUps.OpenPopupsAmount == 0);
        }
        finally
        {
            bar.OnFinishBarsFilling -= MakeRoom;
        }

        popup.ToggleProgressBar(!bar.AreAllMissionsCompleted());
        return hasClosed;

        void MakeRoom()
        {
            if (!hasPrize || !popup.SceneObject.IsActive)
                return;

            hasClosed = true;
            CloseSoon(popup).Forget("Closing an offer for its prize");
        }
    }

    private async Task<GaeBarHandler?> Create(List<MultiOfferItem> offer, GaeBar? view, int points)
    {
        if (OfferPopups.FindBar(offer) is not { } first || points >= first.Missions!.Sum(mission => mission.goal))
            return null;

        var missions = new MissionHandler(first.VCMultipliersID, points, first.Missions!);
        await missions.InitMissionBase();
        return bars.Create(missions, view);
    }

    private static async Task Fill(GaeBarHandler bar, MultiOfferItem piece, bool showPrizesPopup)
    {
        ReportNow("bar_points_collected");
        bar.OnBarEnded += ReportEnd;
        bar.OnNewBarStarted += ReportNew;
        bar.OnMiletoneRewardCollected += ReportReward;
        try
        {
            await bar.GrantGae(
                renewBar: true, piece.ScoreReward, skipInvalidPrizes: true, showGaeEffect: false, showPrizesPopup: showPrizesPopup);
        }
        finally
        {
            bar.OnBarEnded -= ReportEnd;
            bar.OnNewBarStarted -= ReportNew;
            bar.OnMiletoneRewardCollected -= ReportReward;
        }

        void ReportEnd(Mission mission, int points) =>
            Report("bar_completed", piece, bar.GetGaeMissionBundlePrize(mission), bar.GetCurrentMissionIndex() - 1, mission.goal, mission.goal);

        void ReportNew(Mission current, Mission last, int points) => ReportNow("new_bar_started");
        void ReportReward(IReadOnlyList<CatalogItem> prizes) => ReportNow("bar_reward_collected");

        void ReportNow(string name) =>
            Report(name, piece, bar.GetCurrentGaeMissionPrize(), bar.GetCurrentMissionIndex(), bar.GetCurrentScore(), bar.GetCurrentMissionGoal());
    }

    private static async Task CloseSoon(MultiOfferPopup popup)
    {
        await popup.Clock.GameDelay(popup.beforeProgressBarGrantingDelay, popup.UntilDestroyed);
        popup.Close();
    }

    private static void Report(string name, MultiOfferItem piece, Dictionary<string, long> reward, int mission, int score, int goal) =>
        Send(TABLE, name,
            ("offer_id", piece.MultiOfferId), ("multi_offer_item_section_id", piece.SectionId), ("event_configuration", piece.MultiOfferId),
            ("start_time", Dates.GetAnalyticsTimestamp(piece.StartTime)), ("end_time", Dates.GetAnalyticsTimestamp(piece.EndTime)),
            ("reward", Json.Write(reward)), ("progress_bar", mission), ("progress_bar_points_status", score), ("progress_bar_points_length", goal),
            ("points_collected", piece.ScoreReward), ("mes", EventCurrencies.Find(piece.VirtualCurrency)));
}
