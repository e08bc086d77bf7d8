using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Stop = Kestrane.Tolvik.TrailPrize;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

public abstract partial class WheelGame<TCanvas>
{
    private const string GIFT_POPUP_ID = "dailyGiftPopup";
    private const float BEFORE_GIFT = 0.5f, AFTER_GIFT = 0.3f;

    private static readonly Dictionary<string, TrailPrizeType> PRIZE_TYPE_MAP = new()
    {
        [Stop.EMPTY_PRIZE] = TrailPrizeType.Empty,
        [Stop.DOUBLE_PRIZE] = TrailPrizeType.Double,
        [Stop.BUNDLE_PRIZE] = TrailPrizeType.Bundle,
        [Stop.MILESTONE_PRIZE] = TrailPrizeType.Milestone,
        [Stop.GRAND_PRIZE] = TrailPrizeType.GrandPrize,
    };

    /// <summary>The milestones in their order. The last one is the grand prize.</summary>
    protected TrailPrize[] Milestones => [.. Run.TrailGameConfig.trail_milestones.OrderBy(milestone => milestone.Key)
        .Select(milestone => ToViewTrailPrize(milestone.Value, milestone.Key, bet: 1))];

    protected IReadOnlyDictionary<string, object?>? DescribeGrandPrize() =>
        Run.TrailGameConfig.trail_milestones.OrderBy(milestone => milestone.Key).LastOrDefault() is { Value: { } last }
            ? frame.Catalog.ResolvePrizesWithGift(frame.Catalog.GetValidPrize(last), Run.VCMultipliersId, Player.GetLevel()) : null;

    /// <summary>Returns the prizes as they lie on the trail, for a bet of 1.</summary>
    protected Dictionary<int, TrailPrize> ToViewTrailPrizeDict(IReadOnlyDictionary<int, Stop> prizes) =>
        prizes.ToDictionary(prize => prize.Key, prize => ToViewTrailPrize(prize.Value, prize.Key, bet: 1));

    /// <summary>Describes a prize for the views. The prizes of milestones are the same for every bet.</summary>
    protected TrailPrize ToViewTrailPrize(Stop prize, int location, int bet)
    {
        TrailPrizeType type = PRIZE_TYPE_MAP[prize.type];
        if (type is TrailPrizeType.Empty or TrailPrizeType.Double)
            return new TrailPrize(type, location, new Dictionary<string, object?>(), new Dictionary<string, long>(), new Dictionary<string, long>());

        (CatalogItem item, int factor, IReadOnlyList<Dictionary<string, object?>>? giftImages) = Unwrap(prize, bet);
        (string table, int level) = (Run.VCMultipliersId, Player.GetLevel());
        return new TrailPrize(
            type, location, factor == 1 ? frame.Catalog.ResolvePrizesWithGift(item, table, level) : item.ResolvePrizes(table, level, factor),
            item.GetVcsPrizes(table, level, factor), frame.Catalog.ItemRewardsForAnalytics(item, table, level, factor), giftImages);
    }

    /// <summary>Puts the prizes into the bank. The player keeps them even when the turn fails afterwards.</summary>
    protected TrailPrize[] Bank(IReadOnlyList<Stop> stops, int paid)
    {
        foreach (Stop stop in stops.Where(stop => PRIZE_TYPE_MAP[stop.type] >= TrailPrizeType.Bundle))
        {
            (CatalogItem item, int factor, _) = Unwrap(stop, paid);
            PrizeBank.Add(item, Run.VCMultipliersId, factor);
        }

        ShowContent();
        return [.. stops.Select(stop => ToViewTrailPrize(stop, stop.location, paid))];
    }

    /// <summary>Lets a press on the basket tell what is in it.</summary>
    private void ShowContent() => Canvas.prizeGranter.ShowContent(
        PrizeManager.CreatePrizesDictionary(PrizeBank, Player.GetLevel(), setValue: true, includeGiftPrizes: false));

    /// <summary>Credits spins among the prizes at once, so that they can be played in this visit.</summary>
    protected void TakeTokens(IEnumerable<TrailPrize> stops)
    {
        long won = stops.Sum(stop => stop.Currencies.GetValueOrDefault(Run.CurrencyId));
        if (won > 0)
            Player.AddVirtualCurrency(new Dictionary<string, long> { [Run.CurrencyId] = won });
    }

    /// <summary>Ends when the player has taken the gift's content.</summary>
    /// <param name="type">The box, unless the prize has its own.</param>
    /// <param name="present">Shows the gift's arrival in the scene.</param>
    protected async Task OpenGiftPopupAndWaitUntilClosed(TrailPrize stop, GiftPopup.GiftEnum type, Action present)
    {
        Popups popups = frame.Router.popUps;
        if (await popups.FindAsync(GIFT_POPUP_ID) is not GiftPopup popup)
            return;

        Dictionary<string, object?> prizes = PrizeManager.CreatePrizeDictionary(stop.Rewards, setValue: true, includeGiftPrizes: true);
        await (stop.GiftImages is { Count: > 0 } images ? popup.Render(prizes, images) : popup.Render(prizes, type));
        present();
        await frame.Clock.Delay(BEFORE_GIFT, Wheel.UntilDestroyed);
        await popups.OpenAndBlockUntilDeactivated(popup);
        await Canvas.GrantPrizes(stop.Currencies);
        await frame.Clock.Delay(AFTER_GIFT, Wheel.UntilDestroyed);
    }

    /// <summary>
    /// Returns the content of a gift. It is unpacked here because the player opens the gift in the scene, and shouldn't have to do so again at
    /// home.
    /// </summary>
    /// <returns>The factor for currencies: prizes on the path grow with the bet, but a gift comes once.</returns>
    private (CatalogItem Item, int Factor, IReadOnlyList<Dictionary<string, object?>>? GiftImages) Unwrap(Stop stop, int bet)
    {
        CatalogItem prize = frame.Catalog.GetValidPrize(stop);
        return prize.BundleItems is [GiftBundle gift] && prize.GetVirtualCurrencies().Count == 0 && frame.Catalog.Find(gift.ItemId) is { } content
            ? (content, 1, gift.Images ?? []) : (prize, stop.type == Stop.BUNDLE_PRIZE ? bet : 1, null);
    }
}
