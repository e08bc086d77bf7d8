namespace Kestrane.Ombrix;

/// <summary>What both games have on their canvas.</summary>
internal abstract class GuessingCanvasLayout<T> : CanvasLayout<T> where T : GuessingCanvas, new()
{
    protected const float MARGIN = 28f;
    private const float COUNTER_WIDTH = 216f;

    private static readonly string[] currencies = ["CN", "ST", "GM"];

    protected abstract Color Cloth { get; }

    /// <summary>The counters of what is won stand above each other.</summary>
    protected virtual bool IsBankUpright => false;

    protected override void Build(Rect screen, T canvas)
    {
        screen.Fill();
        Theatre theatre = screen.SceneObject.Scene.Add(new TheatreLayout(Cloth)).Behind(canvas);
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        Component controls = canvas.controls;
        canvas.infoButton = controls.RoundButton(Look.Info, 108f).At(Spot.TopLeft, 24f, MARGIN);
        canvas.backButton = controls.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 24f, MARGIN);
        AddBank(screen, canvas);
        canvas.board = AddGame(screen, canvas, theatre);
        (canvas.board.theatre, canvas.board.screen) = (theatre, screen);

        // Until there is something to guess.
        canvas.controls.IsInteractable = false;
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }

    protected abstract GuessingGame AddGame(Rect screen, T canvas, Theatre theatre);

    private void AddBank(Rect screen, T canvas)
    {
        Rect all = screen.Column(gap: 8f, align: Spot.Left).At(Spot.BottomLeft, 40f, 36f);
        all.Text("Won so far", Look.Caption with { Color = Look.Gold, Size = 38f });
        Rect counters = IsBankUpright ? all.Column(gap: 12f, align: Spot.Left) : all.Row(gap: 28f);
        foreach (string code in currencies)
            canvas.bank[code] = counters.Add(new CounterLayout(code, COUNTER_WIDTH));
    }
}
