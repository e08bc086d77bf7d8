namespace Kestrane.Ombrix;

/// <summary>
/// Two builders on the two halves of a bridge. The event's remaining time is shown above, and the wins on the way to the grand prize
/// below.
/// </summary>
internal sealed class DuelBadgePanelLayout : CanvasLayout<DuelBadgePanel>
{
    public const float WIDTH = 1016f, HEIGHT = 600f;
    private const float HEADER = 92f, STAGE = 316f, RIM = 16f;
    private const float HORIZON = 132f;
    private const float PILLAR = 214f, FACE = 146f;
    private const float STEP = 152f;
    private const float HINGE = 206f;
    private const int WINS = 5;

    private static readonly TextStyle clockStyle = Look.Number with { Size = 68f, OutlineWidth = 5f };
    private static readonly TextStyle taskStyle = Look.HeadingOnColor with { Size = 48f };

    protected override void Build(Rect root, DuelBadgePanel panel)
    {
        root.Sized(WIDTH, HEIGHT).Background("panel").PictureId("popup_panel");
        root.PopsIn();
        panel.eventTimerView = root.Countdown().At(Spot.TopLeft, 44f, 28f);
        panel.eventTimerView.isBrief = true;
        panel.infoButton = root.RoundButton(Look.Info, 84f).At(Spot.TopRight, 104f, 6f);
        panel.closeButton = root.RoundButton(Look.Cross, 96f).At(Spot.TopRight, -14f, -16f);

        Rect stage = root.Area().Fill(new(RIM, HEADER, RIM, HEIGHT - HEADER - STAGE));
        stage.With<Mask>();
        Picture whole = root.Host.Assets.GetPicture("splash");
        AddSea(stage, whole);
        panel.playerView = AddSide(stage, isLeft: true);
        panel.opponentView = AddSide(stage, isLeft: false);
        panel.flag = stage.Add<Image>("Flag").Sized(200f, 200f).At(Spot.Bottom, 42f, 128f).Hidden();
        panel.flag.Picture = DuelForms.Flag;
        panel.flag.Transform.SiblingIndex = panel.playerView.Transform.SiblingIndex;
        Image front = stage.Add<Image>("Front").Dock(Side.Bottom, 30f);
        (front.Picture, front.Color) = (whole.Cut(0, 1297, 500, 25), Color.White * 0.9f);
        panel.playerView.score = AddScore(stage, "barBlue", Spot.BottomLeft);
        panel.opponentView.score = AddScore(stage, "barOrange", Spot.BottomRight);
        panel.clockPlace = stage.Row(padding: new(30f, 2f, 30f, 10f)).Background("timeChip").At(Spot.Top, y: 34f);
        panel.clock = panel.clockPlace.Text("", clockStyle);

        Image ribbon = root.Image("ribbonDuel").Sized(600f, 136f).At(Spot.Top, y: -4f).PictureId("popup_ribbon");
        panel.taskPicture = ribbon.Image("step").Sized(64f, 64f).At(Spot.Left, 70f, 17f);
        panel.task = ribbon.Text("", taskStyle);

        AddWins(panel.streak = root.Row(gap: 8f).At(Spot.Bottom, y: 32f), panel);
        panel.start = root.Row(gap: 24f).At(Spot.Bottom, y: 40f).Hidden();

        // Not where the rules' button was a moment ago, because a second tap on that one would start the clock.
        panel.startButton = panel.start.SmallButton("Start", Look.Orange, 360f);
        panel.start.Text("Press Start", Look.Strong).Sized(500f, 112f);
        panel.rest = root.Row(gap: 24f).At(Spot.Bottom, y: 40f).Hidden();
        panel.restAcceptButton = panel.rest.SmallButton("Rest", Look.Grey, 300f);
        panel.restDeclineButton = panel.rest.SmallButton("Next duel", Look.Orange, 460f);
        panel.restore = root.Row(gap: 24f).At(Spot.Bottom, y: 40f).Hidden();
        panel.restoreDeclineButton = panel.restore.SmallButton("Let it go", Look.Grey, 300f);
        panel.restoreAcceptButton = panel.restore.PriceButton(Currencies.GEMS, 20);
        panel.shortage = panel.restore.Text("", Look.Small);
        panel.words = root.Row(gap: 24f).At(Spot.Bottom, y: 40f).Hidden();
        panel.lesson = panel.words.Text("", Look.Strong).Sized(650f, 112f);
        panel.continueButton = panel.words.SmallButton("OK", Look.Green, 200f);

        (panel.found, panel.won, panel.lost, panel.hurry) = (root.Sound("good"), root.Sound("win"), root.Sound("splash"), root.Sound("peg"));
    }

    private static void AddWins(Rect row, DuelBadgePanel panel)
    {
        MilestonesPanelView wins = panel.milestonesPanelView = row.With<MilestonesPanelView>();
        for (int i = 0; i < WINS; i++)
            wins.milestones.Add(row.Add(new MilestonePanelItemLayout(STEP)));
        Image plate = row.PrizePlate(140f, out wins.grandPrizeView);
        EntryPopupGrandPrizePanel grand = panel.grandPrizePanel = plate.With<EntryPopupGrandPrizePanel>();

        // The plate's other corner says how many prizes there are.
        Rect phase = plate.Chip().At(Spot.TopRight, -18f, -20f).Hidden();
        (grand.prizePanel, grand.phaseHeader, grand.phaseProgressText, grand.phaseTextFormat) =
            (wins.grandPrizeView, phase, phase.Text("", Look.Caption with { Size = 30f }), "Part {0}");
    }

    /// <summary>Adds sky and sea, cut from the picture of the loading screen.</summary>
    private static void AddSea(Rect stage, Picture whole)
    {
        Image sky = stage.Add<Image>("Sky").Fill(new(Bottom: HORIZON)), sea = stage.Add<Image>("Sea").Dock(Side.Bottom, HORIZON);
        sky.Picture = whole.Cut(0, 940, 1440, 270);
        sea.Picture = whole.Cut(0, 1212, 500, 110);
        stage.Image("white").Dock(Side.Bottom, 5f, new(Bottom: HORIZON - 3f)).Color = new Color(220, 250, 255, 150);
    }

    private static Label AddScore(Rect stage, string plate, Spot corner) =>
        stage.Row(padding: new(22f, 2f, 22f, 8f)).Background(plate).At(corner, 24f, 10f).Text("", Look.Number with { Size = 44f });

    private static DuelSide AddSide(Rect stage, bool isLeft)
    {
        Spot corner = isLeft ? Spot.BottomLeft : Spot.BottomRight;
        DuelSide side = stage.Add<DuelSide>("Side").Sized(500f, STAGE).At(corner);
        Rect bridge = side.bridge = side.Area().Sized(DuelSide.PLANKS * DuelSide.PITCH, 100f).At(corner);
        bridge.Pivot = new Vector2(isLeft ? 0f : 1f, 0.5f);
        bridge.AnchoredPosition = new Vector2(isLeft ? HINGE : -HINGE, 140f);
        for (int i = 0; i < DuelSide.PLANKS; i++)
        {
            Image plank = bridge.Add<Image>("Plank").Sized(64f, 64f).At(isLeft ? Spot.Left : Spot.Right, i * DuelSide.PITCH - 10f);
            plank.Picture = isLeft ? DuelForms.OwnPlank : DuelForms.OtherPlank;
            side.planks.Add(plank);
        }

        Image pillar = side.Add<Image>("Pillar").Sized(PILLAR, PILLAR).At(corner, 14f, -46f);
        pillar.Picture = DuelForms.Pillar;
        side.builder = side.Area().Sized(FACE, FACE).At(corner, 14f + (PILLAR - FACE) / 2f, 118f);
        side.face = side.builder.Face(FACE).Fill();
        side.firstNote = isLeft ? -2 : -5;
        side.helmet = side.builder.Image("helmet").Sized(108f, 80f).At(Spot.Top, 0f, -40f);
        side.helmet.IgnoresPresses = true;

        return side;
    }
}
