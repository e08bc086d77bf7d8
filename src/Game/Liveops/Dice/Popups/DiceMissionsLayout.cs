/*
 * Builds the list of milestones: a head with the grand prize or the crown, a countdown, and a
 * fixed number of rows. The popup gets the finished rows in missionViews and fills them; each row
 * then repaints itself when its DiceMissionItem raises a state signal.
 */
namespace Kestrane.Ombrix;

[Asset("extendedProgressPopup")]
internal sealed class DiceMissionsLayout : PopupLayout<DiceMissionsPopup>
{
    private const int ROWS = 5;

    protected override float Width => 980f;

    protected override void Build(Rect panel, DiceMissionsPopup popup)
    {
        popup.title = panel.Ribbon("", "ribbonDice");
        Rect head = panel.Area().Sized(852f, 250f);
        head.Sunlight(210f);
        popup.grandRewardPrizePanel = head.PrizesWithin(170f, 600f);
        popup.grandRewardPrizePanel.At(Spot.Middle);
        // Shares the middle of the head with the prize panel, so only one of the two should be
        // visible; the crown starts hidden.
        popup.crown = head.Image("crown").Sized(210f, 210f).At(Spot.Middle).PictureId("golden_board").Hidden();
        popup.countdown = head.Countdown().At(Spot.TopLeft, y: -34f);
        for (int i = 0; i < ROWS; i++)
            popup.missionViews.Add(panel.Add(new Row()));
        panel.MainButton("Roll on!", Look.Green).OnClick.Add(popup.Close);
    }

    private sealed class Row : CanvasLayout<DiceMissionItem>
    {
        /// <summary>
        /// The widths have to fit together: the bar ends at 176 + 330 = 506, and the prizes begin
        /// at 852 - 30 - 290 = 532.
        /// </summary>
        private const float WIDTH = 852f, HEIGHT = 148f, PLATE = 100f, BAR_WIDTH = 330f, PRIZE = 88f, PRIZES_WIDTH = 290f;

        protected override void Build(Rect root, DiceMissionItem item)
        {
            root.Sized(WIDTH, HEIGHT);
            Image plate = root.Image("row").Fill();
            item.milestoneView = root.Add(new DiceMilestoneLayout(PLATE)).At(Spot.Left, 24f, 2f);
            item.bar = root.Bar("barDice", BAR_WIDTH, 54f, start: 40f).At(Spot.Left, 176f, 2f);
            Image berry = root.Image(Currencies.DICE_BERRIES).Sized(76f, 76f).At(Spot.Left, 150f, 2f).PictureId("DG");
            // The berry overlaps the bar's left end and mustn't catch presses.
            berry.IgnoresPresses = true;
            item.score = item.bar.Text("", Look.Number with { Size = 36f }).At(Spot.Middle, 10f, 1f);
            item.prizePanel = root.PrizesWithin(PRIZE, PRIZES_WIDTH);
            item.prizePanel.At(Spot.Right, 30f, 0f);

            // One group for the row lets Paint fade plate, bar and prizes together.
            CanvasGroup group = root.With<CanvasGroup>();
            item.OnIdle.Add(() => Paint("row", 1f));
            item.OnActive.Add(() => Paint("cardGold", 1f));
            item.OnCompleted.Add(() => Paint("row", 0.6f));

            // Sets picture and alpha each time, so a row that was faded to 0.6 as completed is
            // fully visible again when it's reused.
            void Paint(string picture, float alpha)
            {
                plate.Picture = root.Host.Assets.GetPicture(picture);
                group.Alpha = alpha;
            }
        }
    }
}
