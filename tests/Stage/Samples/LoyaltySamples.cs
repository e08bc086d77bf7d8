using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class LoyaltySamples
{
    [Sample("LoyaltyPrizePopup")]
    public static void FillPoints(LoyaltyPrizePopUp popup) => popup.Render(1500, 250);

    [Sample("LoyaltyTroublePopup")]
    public static void FillTrouble(PopUp popup) =>
        popup.Render(null, "The club needs Chromium, Chrome or Edge on this computer.", null, null).Forget("Filling a sample");
}
