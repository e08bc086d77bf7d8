/*
 * Defines the variants of the crate popup, which differ in title, board height and what FillBoard
 * puts on the board, and the ceremony popup for the grand prize. MultiOffersManager finds popups
 * by the names in the Asset attributes: it looks for the offer's own popup name first and falls
 * back to cratesPopup. A name changed here must therefore change there too. The exchange variants
 * share one board of a picture beside some words.
 */
namespace Kestrane.Ombrix;

/// <summary>An offer whose board shows the grand prize for buying all sections.</summary>
[Asset("cratesPopup")]
internal sealed class CratesLayout() : CrateLineLayout("Take them all!")
{
    /// <summary>
    /// Fills the board with two alternatives, a plain greeting and a grand prize panel.
    /// OnGrandPrize tells whether the offer has such a prize, and the greeting shows only if it has
    /// none.
    /// </summary>
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        popup.grandPrizePopupDelay = 0.5f;
        Rect plain = board.Row(gap: 28f).At(Spot.Middle, y: -30f).Hidden();
        plain.Image("chestGold").Sized(260f, 260f).Breathes();
        plain.Text("Look what the sea has brought!", Look.Strong with { Align = Spot.Left }).Sized(480f, 176f);
        popup.OnGrandPrize.Add(hasOne => plain.SceneObject.SetActive(!hasOne));
        MultiOfferGrandPrizePanel panel = popup.grandPrizePanel = board.Area().Fill().With<MultiOfferGrandPrizePanel>();
        panel.Image("glow").Sized(520f, 400f).At(Spot.Top, y: 90f).PictureId("grand_prize");
        panel.prizePanel = panel.Fitted(860f, 254f).At(Spot.Top, y: 170f).Stock(kind => new CrateGoodsLayout(kind, 220f), longestLine: 6, gap: 30f);
        // The bar is also the panel's counter, so showing or hiding counterPanel takes the text on
        // it along.
        fillAnimation way = panel.Bar("barGold", 620f, 76f).At(Spot.Bottom, y: 56f);
        panel.counterPanel = way;
        panel.progressCounter = way.Area().Fill().Text("", Look.Number).At(Spot.Middle);
        // The bar is set on every update but beats only once something is taken: 0 of 6 sets it
        // quietly, 1 of 6 also makes it beat.
        panel.OnProgressUpdated.Add(progress =>
        {
            way.Set(progress.Taken, progress.All);
            if (progress.Taken > 0)
                way.Beat();
        });
        // The celebration isn't awaited, so the handler returns while it still runs.
        panel.OnUnlocking.Add(() => panel.prizePanel.BigJoy().Forget("Celebrating the grand prize"));
        panel.OnGranted.Add(panel.prizePanel.Beat);
        panel.afterGrantDelay = 1f;
    }
}

/// <summary>An offer in which each section brings points for a progress bar.</summary>
[Asset("luckyCratesPopup")]
internal sealed class LuckyCratesLayout() : CrateLineLayout("Lucky crates", boardHeight: 480f)
{
    /// <summary>
    /// The bar uses the same picture as the points chip on each crate, through CrateLayout.POINTS,
    /// so that the player sees where the points go.
    /// </summary>
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        (popup.beforeProgressBarFillDelay, popup.beforeProgressBarGrantingDelay) = (0.3f, 0.5f);
        board.Text("Crates bring clovers, clovers bring prizes!", Look.Strong).At(Spot.Top, y: 144f);
        popup.gaeBar = board.Add(new GaeBarLayout("Offer", CrateLayout.POINTS, width: 800f, isFlat: false)).At(Spot.Top, y: 244f);
    }
}

/// <summary>An offer that takes leftover currencies of the album and the challenge. No section is locked.</summary>
internal abstract class ExchangeLayout(string title, string words, string picture) : CrateLineLayout(title, boardHeight: 430f)
{
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        // The picture, the gap and the words take 170 + 28 + 520 = 718 of the board's width of
        // 940.
        Rect row = board.Row(gap: 28f).At(Spot.Top, y: 176f);
        row.Image(picture).Sized(170f, 170f).Breathes();
        Rect column = row.Column(gap: 8f, align: Spot.Left);
        column.Text(words, Look.Strong with { Align = Spot.Left }).Sized(520f, 176f);
    }
}

/// <summary>
/// This name and the next layout's are also in the manager's list of popups that ask for
/// confirmation, which it compares with the start of the popup's id. Renaming one only here would
/// let purchases go through without the question.
/// </summary>
[Asset("seasonalOfferPopup")]
internal sealed class StarExchangeLayout() : ExchangeLayout(
    "Star exchange", "Doubles become card stars. Here they become cards again.", Currencies.BLUE_STARS);

[Asset("animal_challenge_offer_popup")]
internal sealed class TokenTradeLayout() : ExchangeLayout("Paws for sale", "A few steps closer to your new friend.", Currencies.ANIMAL_TOKENS);

/// <summary>An offer that takes several event currencies. A section opens when the player can afford it.</summary>
[Asset("tokenCratesPopup")]
internal sealed class TokenCratesLayout() : ExchangeLayout("Swap market", "What you have gathered opens these crates.", "chestGold")
{
    /// <summary>
    /// Keeps the shared board and adds locking by balance. With any flow but None, the manager
    /// describes each section with isAffordable, which is true from the exact price on: at a price
    /// of 25, a balance of 24 locks the section and 25 unlocks it.
    /// </summary>
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        base.FillBoard(board, popup);
        popup.ItemLockingFlow = ItemLockingFlow.LockWhenNotAffordable | ItemLockingFlow.UnlockWhenAffordable;
    }
}

/// <summary>The ceremony for a player who has taken all crates.</summary>
[Asset("grand_prize_collect_popup")]
internal sealed class GrandPrizeLayout : RewardLayout<RewardClaimPopup>
{
    /// <summary>
    /// The base class builds the popup, and the manager fills in the prizes when it shows it, after
    /// closing the offer's own popup.
    /// </summary>
    protected override string Title => "The grand prize!";
}
