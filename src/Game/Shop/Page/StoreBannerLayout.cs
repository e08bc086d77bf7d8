namespace Kestrane.Ombrix;

/// <summary>The large offer above all stalls.</summary>
internal sealed class StoreBannerLayout : CanvasLayout<StoreBanner>
{
    private const float GOODS = 190f, GOODS_WIDTH = 650f;

    protected override void Build(Rect root, StoreBanner banner)
    {
        root.Sized(1016f, 380f);
        root.Image("bannerOffer").Fill().PictureId("banner");
        root.Image("raccoon").Sized(320f, 320f).At(Spot.BottomLeft, 24f, 30f).Breathes().PictureId("merchant");
        banner.prizePanel = root.Fitted(GOODS_WIDTH, 220f).At(Spot.TopRight, 28f, 24f)
            .Stock(kind => new CrateGoodsLayout(kind, GOODS), longestLine: 5, gap: 22f);

        Rect price = root.Area().Sized(420f, 112f).At(Spot.BottomRight, 120f, 34f);
        banner.priceButton = price.PriceButton(Currencies.GEMS, 0, width: 420f);
        banner.plainButton = price.SmallButton("", Look.Orange, 420f).Breathes().Hidden();
        banner.clickButton = banner.priceButton.button;
        banner.infoButton = root.RoundButton(Look.Info, 84f).At(Spot.BottomRight, 24f, 48f);
        banner.infoPopupName = PackInfoLayout.ID;
        banner.timer = root.Countdown().At(Spot.TopLeft, 36f, -14f);
    }
}
