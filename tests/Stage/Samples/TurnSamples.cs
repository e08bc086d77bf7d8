/*
 * Fills the views that belong to a turn with fixed numbers: the HUD with its steps, energy and
 * bet, and the popups about energy and bets.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TurnSamples
{
    [Sample("hud")]
    public static void FillHud(Router router)
    {
        router.topPanel.Init(new Dictionary<string, long> { ["CN"] = 12_600, ["GM"] = 365, ["XP"] = 48, ["SH"] = 2 });
        router.steps.SetValue(87, 0);
        router.buildButton.ShowEnergy(37, 50);
        router.stepsTimer.StartTimer(255);
        router.betButton.Render(5, BetTypes.mid, 3);
        router.betButton.Lock(false);
        router.autoPlayBar.Render(6, 10, 600, 0);
        router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: false);
    }

    [Sample("outOfEnergyPopup")]
    public static void FillOutOfEnergy(OutOfEnergyPopup popup)
    {
        popup.Render(null, "5 energy is on its way.", null, null).Forget("Filling a sample");
        // The time is set as text before OnUseTimer is raised, so that listeners find it in place.
        // It equals 255 seconds, the number that FillHud gives to the steps timer.
        popup.timeText!.Text = "04:15";
        popup.OnUseTimer.Raise();
    }

    [Sample("betIntroPopup")]
    public static void FillBetIntro(BetIntroPopup popup) => popup.Render([1, 2, 3, 5, 10]);

    [Sample("updateBet")]
    public static void FillUpdateBet(TextPopup popup) => popup.Render("5");

    /// <summary>
    /// The lookup is case-sensitive and passes over unknown names without an error, so this text
    /// must equal the view's name to the letter.
    /// </summary>
    [Sample("higerBetAvailablePopup")]
    public static void FillHigherBet(TextPopup popup) => popup.Render("5");

    [Sample("loackedBet")]
    public static void FillLockedBet(TextPopup popup) => popup.Render("3");
}
