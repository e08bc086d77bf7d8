using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TurnSamples
{
    [Sample("updateBet")]
    public static void FillUpdateBet(TextPopup popup) => popup.Render("5");

    [Sample("higerBetAvailablePopup")]
    public static void FillHigherBet(TextPopup popup) => popup.Render("5");

    [Sample("loackedBet")]
    public static void FillLockedBet(TextPopup popup) => popup.Render("3");
}
