/*
 * Fills four popups by two methods: one confirms finishing for 1,250 outside the tutorial, the
 * other tells the player that 12,400 is lacking.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PopupSamples
{
    [Sample("confirmationItemPopUp")]
    [Sample("confirmationGiftPopup")]
    public static void FillConfirmation(ConfirmationItemPopUp popup) =>
        popup.Render(1250, isInTutorial: false, "Finish now?", null).Forget("Filling a sample");

    [Sample("insufficientFunds")]
    [Sample("insufficientGems")]
    public static void FillInsufficientFunds(InsufficientFundsPopUp popup) => popup.Render(12_400);
}
