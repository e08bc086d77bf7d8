namespace Kestrane.Ombrix;

/// <summary>The popup of a booster, which has the booster's name.</summary>
internal abstract class TimerPopupLayout(string booster, string info = "") : PopupLayout<TimerPopup>
{
    private const float SIZE = 320f;

    protected override void Build(Rect panel, TimerPopup popup)
    {
        popup.title = panel.Ribbon("", "ribbon" + booster);
        Rect stage = panel.Area().Sized(SIZE * 1.4f, SIZE * 1.15f);
        stage.Sunlight(SIZE);
        popup.countdown = panel.Countdown();
        AddSigns(stage.BoosterFace(booster, SIZE, popup.countdown).At(Spot.Middle));
        popup.explanation = panel.Text("", Look.Body);
        popup.infoText = panel.Text(info, Look.Small).Hidden();
        popup.actionButton = panel.MainButton("Great!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }

    /// <summary>Adds pictures of the things that the booster works on.</summary>
    protected virtual void AddSigns(Rect face)
    {
    }
}

[Asset("BarBreaker")]
internal sealed class BarBreakerLayout() : TimerPopupLayout("BarBreaker", "The next bar isn't here yet.")
{
    private const float SIGN_SIZE = 130f;

    protected override void AddSigns(Rect face) =>
        face.Image("corn").Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.BottomRight, -24f, -12f).PictureId("currency_sprite");
}

[Asset("StealCraze")]
internal sealed class StealCrazeLayout() : TimerPopupLayout("StealCraze");

[Asset("IslandBoom")]
internal sealed class IslandBoomLayout() : TimerPopupLayout("IslandBoom");

[Asset("BetMania")]
internal sealed class BetManiaLayout() : TimerPopupLayout("BetMania");
