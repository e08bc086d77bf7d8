/*
 * Fills the loyalty prize popup with two numbers, and the info popup with only a body text,
 * leaving its other arguments null.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class LoyaltySamples
{
    [Sample("LoyaltyPrizePopup")]
    public static void FillPoints(LoyaltyPrizePopUp popup) => popup.Render(1500, 250);

    [Sample("LoyaltyInfoPopup")]
    public static void FillReason(PopUp popup) =>
        popup.Render(null, "The club needs Chromium, Chrome or Edge on this computer.", null, null).Forget("Filling a sample");
}
