/*
 * Collects the values that the views draw, and redraws the bars when a currency's availability
 * changes a shown prize. FillGaeDataForGaeBar builds the dictionary that GaeBar.Render reads, so
 * their keys must match. A change of availability goes through Refresh, which waits for a running
 * grant, checks the current stops and then calls UpdateBars. Drawing and booster effects are
 * mostly started without waiting, with Forget taking their tasks.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The bar's values for the views, and the moments at which these are updated.</summary>
public sealed partial class GaeBarHandler
{
    /// <summary>The kinds of prizes that may contain any currency, or none.</summary>
    private static readonly string[] packs = ["ConsumableCard", "PackTicket", "SeasonalCard", "MidChaseCard"];

    /// <summary>Returns the values for <see cref="GaeBar"/>, popups and badges, for the current mission unless another is given.</summary>
    public Dictionary<string, object?> FillGaeDataForGaeBar(Mission? mission = null)
    {
        // Only the prizes and milestones follow the given mission; the other values still come
        // from the current state.
        mission ??= gaeBase.CurrentMission;
        Dictionary<string, object?> data = gaeBase.ConvertToDictionary();
        if (owner != null)
        {
            data["dynamicImages"] = owner.DynamicImages;
            data["timerTextColor"] = owner.TimerTextColor;
            data["startingLevelAvailable"] = owner.StartingLevelAvailable;
        }

        data["prizes"] = Display(mission);
        data["milestonesPrize"] = (mission.milestones ?? []).ConvertAll(milestone => new MilestoneBarData(milestone.goal, Display(milestone)));
        // The key is left out when there is no extra reward, and GaeBar then hides its panel.
        if (GetExtraRewardViewModel() is { } extraReward)
            data["extraRewardInfo"] = extraReward;
        return data;
    }

    public ExtraRewardViewModel? GetExtraRewardViewModel() => gaeBase.CurrentExtraReward is { } extra
        ? new(Display(extra), extra.GetSecondsRemaining(bars.Player.ServerTime), gaeBase.Mission, extra.IsClaimed)
        : null;

    /// <summary>
    /// Amounts by name for one stop, with the event's multipliers and the player's present level,
    /// so the result can change as the player levels up.
    /// </summary>
    public Dictionary<string, long> GetGaeMissionBundlePrize(IPrizeBundleSet prize) => bars.Catalog.ItemRewardsForAnalytics(
        RetrieveActiveCatalogItemForGae(prize), gaeBase.VCMultipliersId, bars.Player.GetLevel(), 1);

    public Dictionary<string, long> GetCurrentGaeMissionPrize() => GetGaeMissionBundlePrize(gaeBase.CurrentMission);

    public void ActivateBooster(int seconds, int wholeSeconds) => gaeBar?.ActivateBooster(seconds, wholeSeconds).Forget("Showing a booster on a bar");

    public void DeactivateBooster() => gaeBar?.DeactivateBooster().Forget("Taking a booster from a bar");

    public void DeactivateExtraReward() => gaeBar?.DeactivateExtraReward();

    /// <summary>
    /// Both the views and the reports resolve a stop's prize through this method, so they start
    /// from the same item.
    /// </summary>
    private CatalogItem RetrieveActiveCatalogItemForGae(IPrizeBundleSet prize) =>
        bars.Catalog.GetValidPrize(prize);

    private Dictionary<string, object?> Display(IPrizeBundleSet prize) => bars.Catalog.ResolvePrizesWithGift(
        RetrieveActiveCatalogItemForGae(prize), gaeBase.VCMultipliersId, bars.Player.GetLevel());

    private Task SetNewBar() => RenderGaeBar(gaeBar);

    /// <summary>
    /// The null timer leaves the bar's existing subscription alone, so a running countdown goes on.
    /// The lock is passed back as it is, and isReloaded makes the bar raise OnReload.
    /// </summary>
    private Task RenderGaeBar(GaeBar? bar) => !bar.Exists() ? Task.CompletedTask : bars.Router.popUps.TryWithLoader(
        () => bar.Render(FillGaeDataForGaeBar(), gaeBase.Score, timer: null, isReloaded: true, isWithDelay: false, isLock: bar.IsLocked));

    private void UpdateBars()
    {
        RenderGaeBar(gaeBar).Forget("Drawing a bar anew");
        // A popup's bar is redrawn only while it can be seen.
        if (popupGaeBar.Exists() && popupGaeBar.SceneObject.IsActiveInScene)
            RenderGaeBar(popupGaeBar).Forget("Drawing a popup's bar anew");
    }

    /// <summary>
    /// A currency that becomes available can change what a stop shows, so stops whose prize
    /// contains it, or might contain it, lead to a redraw.
    /// </summary>
    private void HandleAvailableVC(string code) => Refresh(prize => PrizeContainKey(prize.prize_bundle, code)).Forget("Showing a prize again");

    /// <summary>
    /// The code isn't needed here: any current stop whose prize no longer validates leads to a
    /// redraw.
    /// </summary>
    private void HandleUnavailableVC(string code) =>
        Refresh(prize => !bars.Catalog.ValidatePrize(prize.prize_bundle)).Forget("Replacing a bar's prize that isn't available");

    /// <summary>Updates the views, but never during a grant.</summary>
    private async Task Refresh(Func<Mission, bool> isConcerned)
    {
        // Redrawing in the middle of a grant would disturb the filling. The stops are checked
        // after the wait, because the grant may have moved on to another mission.
        await WhenIdle;
        if (gaeBar.Exists() && Milestones.Prepend(gaeBase.CurrentMission).Any(isConcerned))
            UpdateBars();
    }

    private bool PrizeContainKey(PrizeBundle prize, string code)
    {
        // The bundle is turned into an item directly, without the choice of a valid prize, so that
        // the configured content is examined.
        CatalogItem item = bars.Catalog.NewCatalogItemFromBundle(prize);
        if (HasCurrency(item, code))
            return true;

        // The first gift or pack decides. A gift is opened through the catalog and counts only if
        // its content is found and has the currency; a pack always counts, because its content
        // isn't known beforehand.
        IBundleItem? telling = item.BundleItems.Find(each => each.Id == "Gift" || packs.Contains(each.Id));
        return telling?.Id == "Gift"
            ? telling is GiftBundle gift && bars.Catalog.Find(gift.ItemId) is { } content && HasCurrency(content, code)
            : telling != null;
    }

    /// <summary>
    /// Only the presence of the code matters, so no multipliers are passed and the level is 0.
    /// </summary>
    private static bool HasCurrency(CatalogItem item, string code) => item.GetVcsPrizes(null, 0, 1).ContainsKey(code);
}
