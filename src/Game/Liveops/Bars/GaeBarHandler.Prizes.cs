/*
 * Announces the reached prizes, shows them if asked to, and hands them to the player. GrantPrize
 * first sums them up for its events, then either gives them directly or lets them fly off the bar,
 * waits for the popup and gives them afterwards. The flights use the layout that
 * BarPoints.AddPoints registers under the same name.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Gives the player the prizes that points have reached.</summary>
public sealed partial class GaeBarHandler
{
    private const string SOURCE = "gae";

    /// <summary>
    /// An item counts if it has bundle items or any currency. Its validity matters only when
    /// invalid prizes are to be skipped.
    /// </summary>
    private static bool IsWorthGiving(CatalogItem item, bool skipInvalidPrizes) =>
        (item.BundleItems.Count > 0 || item.GetVcsPrizes(null, 0, 1).Count > 0) && (!skipInvalidPrizes || item.IsValid());

    private async Task GrantPrize(List<CatalogItem> prizes, int claimScore, bool showPrizesPopup)
    {
        Dictionary<string, long> amounts = PreparePrizeDictionary(prizes);
        OnGaePrizeGrantStart.Raise(amounts, gaeBase.CurrentMission, claimScore - gaeBase.Score, claimScore);
        // Without a popup the prizes are given at once, and OnGaePrizeClaimed isn't raised.
        if (!showPrizesPopup)
        {
            await Give();
            return;
        }

        using IDisposable hold = bars.Router.popUps.Hold();
        // Show reports a failed flight instead of throwing, so the popup and the giving still
        // follow.
        await Show(_ => ShowPrizesLeaving(prizes));
        await bars.Show(
            PrizeManager.CreatePrizesDictionary(
                prizes, bars.Player.GetLevel(), gaeBase.VCMultipliersId, setValue: true, includeGiftPrizes: true),
            owner?.DynamicImages, owner?.PrizeHeader, bars.ArePassing(amounts));
        // Given only after the popup's task has ended, and before the claim is announced to
        // listeners.
        await Give();
        OnGaePrizeClaimed.Raise(amounts, gaeBase.CurrentMission, claimScore - gaeBase.Score, claimScore);

        Task Give() => bars.Prizes.GrantPrizes(prizes, gaeBase.VCMultipliersId, RewardGainSource.Gae, prizeGranter, SOURCE, owner?.Id);
    }

    /// <summary>Lets the prizes jump off the bar before the popup opens.</summary>
    private async Task ShowPrizesLeaving(List<CatalogItem> prizes)
    {
        if (owner == null || prizeGranter == null || gaeBar is not { ShowPrizeEffectFromBar: true })
            return;

        string flight = BarPoints.PrizeFlight(owner.CurrencyKey);
        // The origin must be set before the flights start, since they leave from the stop reached
        // last.
        prizeGranter.prizeUi.Find(flight)?.origin = gaeBar.LastStop;
        // Building the array starts all flights together. Prizes without pictures are left out.
        Task[] flights = [.. prizes.Select(GetPrizeImages).OfType<List<Dictionary<string, object?>>>()
            .Select(images => prizeGranter.prizeUi.PlayPrizeEffect(flight, null, 1, 1, images))];
        foreach (Task next in flights.Skip(1))
            next.Forget("Flying a prize from a bar");
        // Only the first flight is awaited, so several prizes don't hold up the popup longer;
        // without flights it opens directly.
        await (flights.FirstOrDefault() ?? Task.CompletedTask);
    }

    /// <summary>
    /// The first bundle item supplies the pictures; without bundle items, the first resolved prize
    /// does. Null means no flight.
    /// </summary>
    private List<Dictionary<string, object?>>? GetPrizeImages(CatalogItem item) => item.BundleItems is [{ } first, ..]
        ? first.Images
        : (item.ResolvePrizes(null, bars.Player.GetLevel(), 1).Values.FirstOrDefault() as Dictionary<string, object?>)
            ?.GetValueOrDefault("dynamicImages") as List<Dictionary<string, object?>>;

    /// <summary>Returns the amounts by currency, and the number of each other item.</summary>
    private Dictionary<string, long> PreparePrizeDictionary(List<CatalogItem> prizes)
    {
        // Two prizes of 50 in one currency add up to 100, while two bundle items with the same
        // name count as 2.
        var amounts = new Dictionary<string, long>();
        foreach (CatalogItem prize in prizes)
        {
            foreach ((string code, long amount) in prize.GetVcsPrizes(gaeBase.VCMultipliersId, bars.Player.GetLevel(), 1))
                amounts[code] = amounts.GetValueOrDefault(code) + amount;
            foreach (string name in prize.BundleItems.Select(item => item.ToString() ?? ""))
                amounts[name] = amounts.GetValueOrDefault(name) + 1;
        }
        return amounts;
    }
}
