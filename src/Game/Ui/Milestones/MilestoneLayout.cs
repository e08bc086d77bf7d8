namespace Kestrane.Ombrix;

internal sealed class MilestoneLayout(ILayout<PrizePanel> prizes) : CanvasLayout<Milestone>
{
    private const float WIDTH = 250f;
    private const float HEIGHT = 220f;
    private const float MARKER_SIZE = 150f;

    protected override void Build(Rect root, Milestone milestone)
    {
        root.Sized(WIDTH, HEIGHT);
        milestone.bar = root.Bar("barGold", WIDTH - MARKER_SIZE + 40f, 52f).At(Spot.Left, x: -12f);
        Label missing = milestone.bar.Text("", Look.Caption).At(Spot.Middle, x: -8f);
        milestone.distanceToMilestone = missing.With<TextHolder>();
        milestone.distanceToMilestone.textEl = missing;

        Image marker = root.Image("stickerBlue").Sized(MARKER_SIZE, MARKER_SIZE).At(Spot.Right);
        milestone.clickButton = marker.With<Button>();
        milestone.OnClick.Add(milestone.ShowTooltip);
        milestone.prizePanel = marker.Add(prizes).At(Spot.Middle);
        milestone.OnShowTooltip.Add(milestone.prizePanel.ShowTooltip);

        milestone.level = marker.Chip().At(Spot.Bottom, y: -24f).Text("", Look.Caption);
        Image tick = marker.Image("tick").Sized(64f, 64f).At(Spot.TopRight, -4f, -4f).PopsIn().Hidden();

        void Paint(string plate, bool isDone)
        {
            marker.Picture = root.Host.Assets.GetPicture(plate);
            tick.SceneObject.SetActive(isDone);
            missing.SceneObject.SetActive(!isDone);
        }
        milestone.OnRender.Add(() => Paint("stickerBlue", isDone: false));
        milestone.OnClose.Add(() => Paint("stickerBlue", isDone: false));
        milestone.OnComplete.Add(() => Paint("stickerGreen", isDone: true));
    }
}
