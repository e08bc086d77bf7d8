using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PopupSamples
{
    [Sample("confirmationItemPopUp")]
    public static void FillConfirmation(ConfirmationItemPopUp popup) =>
        popup.Render(1250, isInTutorial: false, "Finish now?", null).Forget("Filling a sample");

    [Sample("islandReward")]
    public static void FillIslandReward(RewardClaimPopup popup) =>
        popup.Render(new Dictionary<string, long> { ["ST"] = 25, ["CN"] = 8_400 });

    [Sample("insufficientFunds")]
    public static void FillInsufficientFunds(InsufficientFundsPopUp popup) => popup.Render(12_400);
}
