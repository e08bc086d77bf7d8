namespace Kestrane.Ombrix;

/// <summary>The flights of prizes: spins fly to their counter, all others into a basket above the bet, where they stay until the way back.</summary>
internal sealed class WheelBasketLayout(WheelControls wheel, string token, float size) : CanvasLayout<PrizeGranter>
{
    private const float MARGIN = 40f;

    protected override void Build(Rect root, PrizeGranter granter)
    {
        root.Fill();
        granter.prizeUi = root.With<PrizeUi>();
        granter.Add(token, $"{token}Spins", token, wheel.tokensCounter);
        Image basket = root.Image("wheelBasket").Sized(size, size).At(Spot.BottomLeft, MARGIN, WheelControlsLayout.HEIGHT + 16f);
        basket.IgnoresPresses = true;
        granter.AddBasket(basket, [Currencies.COINS, Currencies.STEPS, Currencies.GEMS]);
    }
}
