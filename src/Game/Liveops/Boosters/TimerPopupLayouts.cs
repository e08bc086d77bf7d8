namespace Kestrane.Ombrix;

/// <summary>A booster's own popup, called like the booster.</summary>
internal abstract class TimerPopupLayout(string booster, string title, string words, string info = "") : PopupLayout<TimerPopup>
{
    private const float SIZE = 320f;

    protected override void Build(Rect panel, TimerPopup popup)
    {
        panel.Ribbon(title, "ribbon" + booster);
        Rect stage = panel.Area().Sized(SIZE * 1.4f, SIZE * 1.15f);
        stage.Sunlight(SIZE);
        popup.countdown = panel.Countdown();
        stage.BoosterFace(booster, SIZE, popup.countdown).At(Spot.Middle);
        panel.Text(words, Look.Body);
        popup.infoText = panel.Text(info, Look.Small).Hidden();
        popup.actionButton = panel.MainButton("Great!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

[Asset("BarBreaker")]
internal sealed class BarBreakerLayout() : TimerPopupLayout(
    "BarBreaker", "Double points", "Everything brings twice as many points to the bar.", "The next bar isn't here yet.");

[Asset("StealCraze")]
internal sealed class StealCrazeLayout() : TimerPopupLayout("StealCraze", "Double loot", "Each steal brings twice as many coins home.");

[Asset("IslandBoom")]
internal sealed class IslandBoomLayout() : TimerPopupLayout("IslandBoom", "Cheap houses", "Building and repairing costs a quarter less.");

[Asset("BetMania")]
internal sealed class BetManiaLayout() : TimerPopupLayout("BetMania", "Higher bets", "You can bet more, and win more, with the same energy.");
