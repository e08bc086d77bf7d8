namespace Kestrane.Ombrix;

/// <summary>Whoever takes them all gets what is on the board.</summary>
[Asset("cratesPopup")]
internal sealed class CratesLayout() : CrateLineLayout("Take them all!")
{
    private const int MOST_CRATES = 8;

    private static readonly Color ahead = new(226, 178, 116);

    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        popup.grandPrizePopupDelay = 0.5f;
        MultiOfferGrandPrizePanel panel = popup.grandPrizePanel = board.Area().Fill().With<MultiOfferGrandPrizePanel>();
        panel.prizePanel = panel.Row(gap: 30f).At(Spot.Top, y: 170f).Stock(kind => new CrateGoodsLayout(kind, 220f));
        Rect way = panel.Row(gap: 10f).At(Spot.Bottom, y: 48f);
        Image[] marks = [.. Enumerable.Range(0, MOST_CRATES).Select(_ => way.Image("dot").Sized(54f, 54f))];
        panel.OnProgressUpdated.Add(progress =>
        {
            for (int i = 0; i < marks.Length; i++)
            {
                bool isTaken = i < progress.Taken;
                marks[i].SceneObject.SetActive(i < progress.All);
                marks[i].Picture = panel.Host.Assets.GetPicture(isTaken ? "tick" : "dot");
                marks[i].Color = isTaken ? Color.White : ahead;
            }

            if (progress.Taken > 0)
                marks[Math.Min(progress.Taken, marks.Length) - 1].Beat();
        });
        panel.OnUnlocking.Add(() => panel.prizePanel.BigJoy().Forget("Being glad about the grand prize"));
        panel.afterGrantDelay = 1f;
    }
}

/// <summary>Each crate brings points, and the bar on the board more and more for them.</summary>
[Asset("luckyCratesPopup")]
internal sealed class LuckyCratesLayout() : CrateLineLayout("Lucky crates", boardHeight: 480f)
{
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        (popup.beforeProgressBarFillDelay, popup.beforeProgressBarGrantingDelay) = (0.3f, 0.5f);
        popup.gaeBar = board.Add(new GaeBarLayout("Offer", CrateLayout.POINTS, width: 800f, isFlat: false)).At(Spot.Top, y: 220f);
    }
}

/// <summary>What album and challenge leave over is worth something here. Nothing of it is locked.</summary>
internal abstract class ExchangeLayout(string title, string words, string picture) : CrateLineLayout(title, boardHeight: 430f)
{
    protected override void FillBoard(Rect board, MultiOfferPopup popup)
    {
        Rect row = board.Row(gap: 28f).At(Spot.Top, y: 176f);
        row.Image(picture).Sized(170f, 170f).Breathes();
        Rect column = row.Column(gap: 8f, align: Spot.Left);
        column.Text(words, Look.Strong with { Align = Spot.Left }).Sized(520f);
        Rect balance = column.Chip();
        balance.Image(picture).Sized(56f, 56f);
        popup.currencyCounter = balance.With<Counter>();
        popup.currencyCounter.text = balance.Text("", Look.Number);
    }
}

[Asset("seasonalOfferPopup")]
internal sealed class StarExchangeLayout() : ExchangeLayout("Star exchange", "Cards that you have twice become stars. Here they become cards again.", "BS");

[Asset("animal_challenge_offer_popup")]
internal sealed class TokenTradeLayout() : ExchangeLayout("Paws for sale", "A few steps closer to your new friend.", "AT");

/// <summary>The ceremony for whoever has taken all crates, or won all duels.</summary>
[Asset("grand_prize_collect_popup")]
internal sealed class GrandPrizeLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "The grand prize!";
}
