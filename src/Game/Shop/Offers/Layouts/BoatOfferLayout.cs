namespace Kestrane.Ombrix;

/// <summary>An offer on a boat: the goods stand on the deck, between the board and the hull.</summary>
internal abstract class BoatOfferLayout<TPopup>(string title) : OfferLayout<TPopup> where TPopup : CommercialPopup, new()
{
    private const float LENGTH = 1080f, HEIGHT = 1480f;
    private const float HULL = 950f, DECK = HULL + 2f, WATER = 1350f;
    private const float BOARD = 320f;
    private const float GAP = 10f;

    private const float BESIDE_PRICE = 320f, PROGRESS_WIDTH = 760f;
    private static readonly TextStyle stockStyle = Look.Caption with { Size = 44f };

    /// <summary>How far the hull covers the goods.</summary>
    private const float BEHIND_HULL = 176f, SMALL_BEHIND_HULL = 150f;

    /// <summary>The scale of a single item.</summary>
    private const float ALONE = 1.2f;

    /// <summary>More items are drawn smaller, or in several lines.</summary>
    private const int MOST_AT_FULL_SIZE = 3, LONGEST_LINE = 4;
    private const float FULL_LINE = 0.85f, SEVERAL_LINES = 0.57f;

    /// <summary>The lower end of a card is empty, so that the next line can cover it.</summary>
    private const float OVERLAP = 116f;

    /// <summary>Adds elements on the water in front of the boat.</summary>
    protected virtual void AddMore(Rect water, TPopup popup)
    {
    }

    protected override void Build(Rect root, TPopup popup)
    {
        root.Waves(HEIGHT / 2f - WATER + 44f, start: 0.5f, Merchant.Far);
        Rect sea = root.Area().Sized(LENGTH, HEIGHT).At(Spot.Middle);
        Rect boat = sea.Area().Sized(LENGTH, HEIGHT).At(Spot.Middle).Rocks(7f);
        sea.With<MerchantBoat>();

        Rect board = boat.MerchantBoard(940f, 750f, out Label name, out Timer time).At(Spot.Top, y: BOARD);
        (popup.title, popup.defaultTitle, popup.popupTimer, popup.timeText) = (name, title, time, time.text);
        boat.Image("boatDeck").At(Spot.Top, y: DECK).PictureId("boat_deck");

        popup.prizePanel = boat.Area().Stock(kind => new DeckCardLayout(kind), LONGEST_LINE, GAP, -OVERLAP);
        popup.prizePanel.OnShown.Add(count => LoadDeck(popup.prizePanel, count));
        boat.Image("boatHull").At(Spot.Top, y: HULL).PictureId("boat_hull");
        Rect place = boat.Area().At(Spot.Top, y: HULL + 290f);
        place.SetScale(1.4f);
        popup.price = place.PriceButton(Currencies.GEMS, 0, width: 330f).Breathes();
        popup.buy = popup.price.button;
        popup.buyCaption = boat.Text("", Look.Number).At(Spot.Top, y: HULL + 190f);
        popup.balances = boat.Balances().At(Spot.Top, -BESIDE_PRICE - 20f, HULL + 290f);
        AddStock(boat, popup);
        root.Waves(HEIGHT / 2f - WATER, start: 0f, Merchant.Near);
        Rect water = root.Area().At(Spot.Middle, y: HEIGHT / 2f - WATER - 170f);
        popup.progressBar = water.Add(new PrizeBarLayout(width: PROGRESS_WIDTH, isFlat: true)).At(Spot.Middle).Hidden();
        popup.tosText = water.Terms().At(Spot.Middle, y: -120f);
        AddMore(water, popup);
        popup.ShowsWhereMoreIs(root);
        popup.close = root.WayOut(HEIGHT / 2f - BOARD);
    }

    /// <summary>Shows how many times the offer can still be bought. Limited offers explain their number themselves.</summary>
    private static void AddStock(Rect boat, TPopup popup)
    {
        popup.availability = boat.Text("", stockStyle).Sized(190f).At(Spot.Top, BESIDE_PRICE, HULL + 306f);
        if (popup is not LimitedOfferPopup)
            popup.availability.Text("left", stockStyle).At(Spot.Bottom, y: -48f);
    }

    /// <summary>The last line stands behind the hull.</summary>
    private static void LoadDeck(PrizePanel goods, int count)
    {
        int lines = Math.Max(1, (count + LONGEST_LINE - 1) / LONGEST_LINE);
        float scale = lines > 1 ? SEVERAL_LINES : count > MOST_AT_FULL_SIZE ? FULL_LINE : 1f;
        float height = lines * (DeckCardLayout.HEIGHT - OVERLAP) + OVERLAP;

        // The goods are scaled around their middle.
        float behindHull = scale < 1f ? SMALL_BEHIND_HULL : BEHIND_HULL;
        goods.At(Spot.Top, y: HULL + behindHull - scale * height - (1f - scale) * height / 2f);
        goods.SetScale(count == 1 ? ALONE : scale);
    }
}

[Asset("commercial")]
internal sealed class CommercialLayout() : BoatOfferLayout<CommercialPopup>("Fresh goods!");

[Asset("heroOffer")]
internal sealed class HeroOfferLayout() : BoatOfferLayout<CommercialPopup>("A rare find!");

[Asset("mes")]
internal sealed class MarketOfferLayout() : BoatOfferLayout<MarketOfferPopup>("From the market!")
{
    /// <summary>The place to the right of the price.</summary>
    private const float X = 366f, Y = 232f;

    protected override void AddMore(Rect water, MarketOfferPopup popup)
    {
        Rect place = water.Area().Sized(300f, 110f).At(Spot.Middle, X, Y);
        Image enough = place.Image("tick").Sized(104f, 104f).At(Spot.Middle, -40f).PopsIn().Hidden();
        Rect tooFew = place.Chip().At(Spot.Middle).PopsIn().Hidden();
        tooFew.Text("Not enough yet", Look.Caption);
        popup.OnEnoughMESCurrency.Add(() => Tell(isEnough: true));
        popup.OnNotEnoughMESCurrency.Add(() => Tell(isEnough: false));

        void Tell(bool isEnough)
        {
            // Prices in gems or money have no balance here, and their purchase tells what is missing.
            bool isCounted = popup.balances!.SceneObject.IsActive;
            enough.SceneObject.SetActive(isCounted && isEnough);
            tooFew.SceneObject.SetActive(isCounted && !isEnough);
        }
    }
}

[Asset("limitedOffer")]
internal sealed class LimitedOfferLayout() : BoatOfferLayout<LimitedOfferPopup>("While they last")
{
    private const float SIZE = 220f;

    /// <summary>Shows how much more the offer contains than usual.</summary>
    protected override void AddMore(Rect water, LimitedOfferPopup popup)
    {
        Image bubble = water.Image("label").Sized(SIZE, SIZE).At(Spot.Middle, -380f, 1090f).PopsIn();
        bubble.Transform.LocalAngles = new Vector3(0f, 0f, 135f);
        Badge badge = popup.bonusValueBadge = water.With<Badge>();
        (badge.bubble, badge.text) = (bubble.Rect, bubble.Text("", Look.Number).At(Spot.Middle));
        badge.text.Transform.LocalAngles = new Vector3(0f, 0f, -135f);
        popup.OnSaleUnavailable.Add(badge.Hide);
    }
}

[Asset("last_chance")]
internal sealed class LastChanceLayout() : BoatOfferLayout<CommercialPopup>("Last chance for gold!");
