namespace Kestrane.Ombrix;

/// <summary>
/// The missions under a sky that goes from sunrise to sunset: the sun moves with each mission, and the golden ones lie under an evening
/// sky.
/// </summary>
[Asset("dailyMissionsPopup")]
internal sealed class DailyMissionLayout : CanvasLayout<DailyMissionPopup>
{
    /// <summary>The number of rows that are visible at once.</summary>
    private const int ROWS = 5;
    private const float GAP = 14f;

    /// <summary>The horizon, where the list begins, and the height of the content, which stands in the middle of a tall window.</summary>
    private const float HORIZON = 690f, HEIGHT = 1760f;

    /// <summary>The sea covers any window's width, and this much of its height.</summary>
    private const float SEA_WIDTH = 4800f, SEA_LEVEL = 330f;
    private const float FADE_SECONDS = 0.15f, DUSK_SECONDS = 0.6f;

    /// <summary>The sky reaches beyond the sides of any window. Upwards it reaches less far, because its colours would be stretched.</summary>
    private static readonly Insets beyond = new(Panels.BEYOND, -300f, Panels.BEYOND, -300f);
    private static readonly Color dawn = new(255, 206, 150), dusk = new(255, 150, 90), eveningSea = new(255, 150, 170);

    protected override void Build(Rect root, DailyMissionPopup popup)
    {
        popup.id = "dailyMissionsPopup";
        popup.ComesAndGoes(FADE_SECONDS);
        root.Fill().Image("sky").Fill(beyond);
        Image evening = root.Image("skyEvening").Fill(beyond).Hidden();

        Image sea = root.Image("waves").Sized(SEA_WIDTH, SEA_WIDTH * 0.233f).At(Spot.Bottom, y: SEA_LEVEL - SEA_WIDTH * 0.233f);
        sea.IgnoresPresses = true;

        Rect day = root.Area().Sized(1080f, HEIGHT).At(Spot.Middle);
        Image haze = day.Image("glow").Sized(3200f, 1100f).At(Spot.Top, y: HORIZON - 550f);
        haze.IgnoresPresses = true;
        popup.gaeBar = day.Add(new DayArcLayout()).At(Spot.Top, y: HORIZON - DayArc.HEIGHT);
        day.Banner("Today", "ribbonDaily", 620f, out Label title).At(Spot.Top, y: 24f);
        popup.close = root.RoundButton(Look.Cross).At(Spot.TopRight, 24f, 150f);

        Rect list = day.Column(gap: 14f, padding: new(44f, 48f, 44f, 60f)).Background("panel").At(Spot.Top, y: HORIZON - 12f);
        popup.list = list.Scroll().Sized(DailyMissionRowLayout.WIDTH, 0f);
        SoftEdges.AddTo(popup.list);
        popup.mostHeight = ROWS * (DailyMissionRowLayout.HEIGHT + GAP);
        Rect rows = popup.list.Content.Column(gap: GAP);
        popup.makeRow = () => rows.Add(new DailyMissionRowLayout()).Hidden();

        Rect done = day.Column(gap: 28f, padding: new(64f, 64f, 64f, 72f)).Sized(904f).Background("panel")
            .At(Spot.Top, y: HORIZON - 12f).PopsIn().Hidden();
        Label words = done.Text("", Look.Strong);
        Rect next = root.Row(gap: 14f).At(Spot.Bottom, y: 60f);
        next.Text("New ones in", Look.Hint);
        popup.popupTimer = next.Countdown(isWait: true);
        popup.missionCompleteTimer = done.Countdown();

        popup.OnPopupInitialize.Add(() =>
        {
            (title.Text, haze.Color, sea.Color) = ("Today", dawn, Color.White);
            evening.Hide();
            done.Hide();
            list.Show();
            next.Show();
        });
        popup.StartGoldMissions.Add(() =>
        {
            (title.Text, haze.Color, sea.Color) = ("Golden hour", dusk, eveningSea);
            evening.Show();
            evening.Animate(DUSK_SECONDS, t => evening.Color = Color.White * t);
        });
        popup.OnAllMissionsCompleted.Add(() => Tell("All done! The sun rises again in"));
        popup.OnTimeEnded.Add(next.Hide);
        popup.OnTimeEndedWithoutMissions.Add(() => popup.missionCompleteTimer.StopTimer(hideTimer: true));
        popup.HideMissionsWhenTimeEnded.Add(() => Tell("The day is over. Come back for new missions!"));
        (popup.delayBeforeHideAllMissions, popup.hideMissionsDelay, popup.newCategoryStartedDelay) = (0.6f, 0.4f, DUSK_SECONDS);

        void Tell(string message)
        {
            words.Text = message;
            list.Hide();
            next.Hide();
            done.Show();
        }
    }
}
