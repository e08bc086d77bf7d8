namespace Kestrane.Ombrix;

/// <summary>The levels on top, the prizes so far at the lower left, and the tools within reach of the thumb.</summary>
internal sealed class FortuneChaseCanvasLayout(TreasureLook look) : CanvasLayout<FortuneChaseCanvas>
{
    private const float BUTTON = 108f, MARGIN = 40f;

    protected override void Build(Rect screen, FortuneChaseCanvas canvas)
    {
        screen.Fill();
        canvas.board = screen.SceneObject.Scene.Add(new TreasureBoardLayout(look)).Behind(canvas);
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        Component controls = canvas.controls;
        canvas.infoButton = controls.RoundButton(Look.Info, BUTTON).At(Spot.TopLeft, 24f, 28f);
        canvas.backButton = controls.RoundButton(Look.Cross, BUTTON).At(Spot.TopRight, 24f, 28f);
        canvas.LeaveEarlyBy(canvas.backButton);
        screen.Banner("Level 1 of 12", $"ribbon{look.Dye}", 700f, out canvas.levelText).At(Spot.Top, y: 12f);
        canvas.chainPlace = screen.Area().Sized(1000f, 150f).At(Spot.Top, y: 190f);

        canvas.winnings = screen.Add(new WinningsLayout("Found so far", longestLine: 5)).At(Spot.BottomLeft, MARGIN, 36f);
        canvas.CurrencyCounter = screen.Add(new CounterLayout(look.Tool, 240f, 76f, pictureId: "currency_sprite")).At(Spot.BottomRight, MARGIN, 36f);
        canvas.nextLevelButton = controls.MainButton("Next level", Look.Green).At(Spot.Bottom, y: 300f).PopsIn().Hidden();

        // The controls are locked until the clouds are gone.
        canvas.controls.IsInteractable = false;
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }
}

[Asset("Minigame-FortuneChase")]
internal sealed class SandSceneLayout() : EventSceneLayout<FortuneChaseCanvas>(
    new FortuneChaseCanvasLayout(TreasureLook.Sand), typeof(TreasureForms));

[Asset("Minigame-PopinCraze")]
internal sealed class BalloonSceneLayout() : EventSceneLayout<FortuneChaseCanvas>(
    new FortuneChaseCanvasLayout(TreasureLook.Balloons), typeof(TreasureForms));

[Asset("Minigame-ZezezeRovudiriz")]
internal sealed class RockSceneLayout() : EventSceneLayout<FortuneChaseCanvas>(
    new FortuneChaseCanvasLayout(TreasureLook.Rock), typeof(TreasureForms));
