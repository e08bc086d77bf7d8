namespace Kestrane.Ombrix;

/// <summary>The part of the canvas that both guessing games share.</summary>
internal abstract class GuessingCanvasLayout<T> : CanvasLayout<T> where T : GuessingCanvas, new()
{
    protected const float MARGIN = 28f;

    protected abstract Color Cloth { get; }

    /// <summary>The number of prizes in a line of the winnings.</summary>
    protected virtual int LongestLine => 5;

    protected override void Build(Rect screen, T canvas)
    {
        screen.Fill();
        Theatre theatre = screen.SceneObject.Scene.Add(new TheatreLayout(Cloth)).Behind(canvas);
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        Component controls = canvas.controls;
        canvas.infoButton = controls.RoundButton(Look.Info, 108f).At(Spot.TopLeft, 24f, MARGIN);
        canvas.backButton = controls.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 24f, MARGIN);
        canvas.winnings = screen.Add(new WinningsLayout(longestLine: LongestLine)).At(Spot.BottomLeft, 40f, 36f);
        canvas.board = AddGame(screen, canvas, theatre);
        (canvas.board.theatre, canvas.board.screen) = (theatre, screen);

        // The controls are locked until there is something to guess.
        canvas.controls.IsInteractable = canvas.backButton.IsInteractable = false;
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }

    protected abstract GuessingGame AddGame(Rect screen, T canvas, Theatre theatre);
}
