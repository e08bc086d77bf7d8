/*
 * Builds the object tree of a StorePage and hands the parts that the page works with later, such
 * as its scroll area, offer place, sections and terms text, to the page's fields. Build runs from
 * the root inwards: the scroll area comes first, and its content column takes the offer, the sale
 * ribbon, the stalls and the terms in that order. AddGemStall makes the last stall and returns it
 * for the same list of sections.
 */
namespace Kestrane.Ombrix;

/// <summary>The store's page looks like a market, with a stall for each kind of item, and space for a large offer above them.</summary>
[Asset("storePage")]
internal sealed class StorePageLayout : CanvasLayout<StorePage>
{
    /// <summary>The height that the balances cover at the top.</summary>
    private const float BELOW_BALANCES = 140f;

    protected override void Build(Rect root, StorePage page)
    {
        root.Fill().Page("Store", "coin", "gift", "step", "gem");
        page.canvasGroup = root.With<CanvasGroup>();
        page.scrollRect = root.Scroll().Fill(new(Top: BELOW_BALANCES));
        Rect street = page.scrollRect.Content.Column(gap: 36f, padding: new(0f, 72f, 0f, 48f));

        // The place starts hidden, so the column shows no offer until other code reveals it.
        page.offerPlace = street.Column(padding: new(0f, 24f, 0f, 0f)).Hidden();
        page.offer = page.offerPlace.Add(new StoreBannerLayout());
        // The ribbon starts hidden too, and from then on the page's two sale events switch it.
        Rect sale = street.Row(gap: 16f, padding: new(48f, 12f, 48f, 20f)).Sized(760f, 116f).Background("ribbonOffer").Hidden();
        sale.Image("label").Sized(84f, 84f).Breathes();
        sale.Text("Today you get more!", Look.HeadingOnColor);
        page.OnSaleActive.Add(sale.Show);
        page.OnSaleInactive.Add(sale.Hide);
        // The entries are evaluated in order, and each adds its stall to the street, so the order
        // here is also the order on the screen.
        page.storeSections =
        [
            street.Add(new StallLayout("daily", "Every day", "gift", "awningDaily", new StoreDailyItemLayout())),
            street.Add(new StallLayout("steps", "Energy", "step", "awningCup", new StoreItemLayout())),
            street.Add(new StallLayout("coins", "Coins", "coin", "awningDaily", new StoreItemLayout())),
            street.Add(new StallLayout("cardPack", "Cards", "collection", "awningStore", new PackGoodsLayout())),
            AddGemStall(street, page),
        ];
        page.tosText = street.Terms();
        // Added to the root and not to the scrolling column, so it stays in place while the stalls
        // move. Its 132 is 8 less than the scroll area's top inset of 140.
        root.BetweenRims(BELOW_BALANCES - 8f, 84f).Image("bunting").At(Spot.Top).IgnoresPresses = true;
    }

    /// <summary>Gems aren't for sale, so this stall tells where to find them.</summary>
    private static StoreSection AddGemStall(Rect street, StorePage page)
    {
        StoreSection stall = street.Add(new StallLayout("gems", "Gems", "gem", "awningPop", new StoreItemLayout()));
        Rect card = stall.shelf.Row(gap: 24f, padding: new(28f, 12f, 28f, 24f)).Grow().Background("card");
        // With a hint, StoreSection keeps the stall visible even when it has no goods, and shows
        // this card while the stall is empty and not locked.
        stall.hint = card;
        card.Add(new GoodsLayout(heapOf: "gem")).Sized(210f, 210f);
        card.Text("Find gems on pillars and in gifts.", Look.Strong).Sized(360f);
        page.buildButton = card.SmallButton("Build", Look.Blue);
        return stall;
    }
}
