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
    private GaeBarHandler? handler;

    public void OnSceneLoaded(Router router) => this.router = router;

    /// <summary>Shows the offer's current points. The bar is hidden when the offer has none or all its goals are reached.</summary>
    /// <param name="unseen">A bought section whose points <see cref="Add"/> will add.</param>
    public async Task Show(MultiOfferPopup popup, List<MultiOfferItem> offer, MultiOfferItem? unseen = null)
    {
        handler = null;
        int points = offer.Sum(piece => piece.Usages * piece.ScoreReward) - (unseen?.ScoreReward ?? 0);
        if (popup.gaeBar.Exists() && offer.Find(piece => piece.HasMissions()) is { } first && points < first.Missions!.Sum(mission => mission.goal))
        {
            var missions = new MissionHandler(first.VCMultipliersID, points, first.Missions!);
            await missions.InitMissionBase();
            handler = bars.Create(missions, popup.gaeBar);
            await popup.gaeBar.Render(
                handler.FillGaeDataForGaeBar(), handler.GetCurrentScore(), timer: null, isReloaded: false, isWithDelay: false, isLock: false);
        }

        popup.ToggleProgressBar(handler != null);
    }

    /// <summary>Adds the points of a section that was bought while the offer's popup wasn't shown: in a market, or with an earlier payment.</summary>
    public async Task AddUnseen(MultiOfferItem piece, List<MultiOfferItem> offer)
    {
        if (offer.Find(each => each.HasMissions())?.PopupName is not { } name || !OfferPopups.HasBar(name)
            || await router.popUps.FindAsync(name) is not MultiOfferPopup popup)
            return;

        await Show(popup, offer, unseen: piece);
        await Add(popup, piece);
    }

    /// <summary>
    /// Adds the points of a section. Completes when the player has collected the prizes they reach. The popup closes for these prizes, and
    /// opens again unless the player has left it.
    /// </summary>
    public async Task Add(MultiOfferPopup popup, MultiOfferItem piece)
    {
        if (handler is not { } bar || piece.ScoreReward < 1)
            return;

        bool hasPrize = bar.AreMissionsOrMilestoneCompleted(piece.ScoreReward), comesBack = false;
        Report("bar_points_collected", piece, bar.GetCurrentGaeMissionPrize(), bar.GetCurrentMissionIndex(),
            bar.GetCurrentScore(), bar.GetCurrentMissionGoal());
        bar.OnFinishBarsFilling += MakeRoom;
        bar.OnBarEnded += ReportEnd;
        bar.OnNewBarStarted += ReportNew;
        bar.OnMiletoneRewardCollected += ReportReward;
        try
        {
            await popup.Clock.GameDelay(popup.beforeProgressBarFillDelay, popup.UntilDestroyed);

            // Where another page is open, such as a market, a popup would have to wait until the player leaves it.
            await bar.GrantGae(
                renewBar: true, piece.ScoreReward, skipInvalidPrizes: true, showGaeEffect: false,
                showPrizesPopup: popup.SceneObject.IsActive || router.popUps.OpenPopupsAmount == 0);
        }
        finally
        {
            bar.OnFinishBarsFilling -= MakeRoom;
            bar.OnBarEnded -= ReportEnd;
            bar.OnNewBarStarted -= ReportNew;
            bar.OnMiletoneRewardCollected -= ReportReward;
        }

        popup.ToggleProgressBar(!bar.AreAllMissionsCompleted());
        if (comesBack && !popup.HasRunOut)
            await router.popUps.Open(popup);

        void MakeRoom()
        {
            if (!hasPrize || !popup.SceneObject.IsActive)
                return;

            comesBack = true;
            CloseSoon(popup).Forget("Closing an offer for its prize");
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
