/*
 * Swaps the bet settings while the booster runs and shows its remaining time on a ribbon.
 * OnSceneLoaded has to come first, since it creates the ribbon that activation and deactivation
 * use. The end of the timer only raises OnBoosterTimerEnded; the bets return to normal in
 * DeactivateBooster.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The booster that replaces the bets for a while. The bet button shows its time.</summary>
internal sealed class BetMania(BetManager bets, Player player) : IFeature, IGameBooster
{
    private BetBoosterRibbon ribbon = null!;

    public event Action? OnOpenBoosterPopup, OnBoosterTimerEnded;

    public string BoosterName => BoosterIds.BetMania;

    public void OnSceneLoaded(Router router)
    {
        ribbon = router.betButton.Add(new BetBoosterRibbonLayout()).At(Spot.TopRight, -14f, -14f).Hidden();
        ribbon.button.OnClick.Add(() => OnOpenBoosterPopup.Raise());
        ribbon.timer.OnTimerFinish.Add(() => OnBoosterTimerEnded.Raise());
    }

    public void ActivateBooster(GameBoosterDataWrapper data)
    {
        Dictionary<string, object?> booster = data.ConvertToDictionary(player.ServerTime, BoosterName);
        bets.ActivateBooster((string)booster["config"]!);
        ribbon.Show();
        // The ring divides the remaining time by WholeSeconds, so this is set before the timer
        // starts. With a duration of 600 and 150 seconds left, the ring is a quarter full.
        ribbon.timer.WholeSeconds = (int)booster["duration"]!;
        ribbon.timer.StartTimer((int)booster["seconds_remaining"]!);
    }

    public void DeactivateBooster()
    {
        ribbon.Hide();
        ribbon.timer.StopTimer(hideTimer: true);
        bets.DeactivateBooster();
    }
}
