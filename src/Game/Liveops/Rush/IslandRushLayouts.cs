namespace Kestrane.Ombrix;

/// <summary>Flags along a bridge: the last one, with the largest prize, on top.</summary>
[Asset("islandRushV2")]
internal sealed class IslandRushLayout : PopupLayout<IslandRushPopup>
{
    private const int STEPS = 5;

    protected override void Build(Rect panel, IslandRushPopup popup)
    {
        panel.Ribbon("Island rush", "ribbonRush");
        Rect head = panel.Row(gap: 24f);
        head.Image("raceFlag").Sized(84f, 84f);
        popup.counterText = head.Text("", Look.Number with { Size = 56f });
        Rect time = head.Chip();
        popup.timeText = time.Text("", Look.Caption);
        popup.OnNoTimer.Add(time.Hide);

        Rect way = panel.Column(gap: 14f);
        for (int i = 0; i < STEPS; i++)
            popup.items.Insert(0, way.Add(new IslandRushItemLayout(isLast: i == 0)));

        popup.playerImage = popup.items[0].playerPlace.Image("fox").Sized(112f, 112f).At(Spot.Middle);
        popup.playerImage.KeepsAspect = true;
        popup.actionButton = panel.MainButton("Let's build!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

internal sealed class IslandRushItemLayout(bool isLast) : CanvasLayout<IslandRushItem>
{
    private const float WIDTH = 790f, HEIGHT = 150f, LAST_HEIGHT = 176f;

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(WIDTH, isLast ? LAST_HEIGHT : HEIGHT).Background(isLast ? "cardGold" : "row");
        item.playerPlace = root.Area().Sized(120f, 120f).At(Spot.Left, 20f);
        item.step = root.Text("", Look.Strong with { Align = Spot.Left }).At(Spot.Left, 156f);
        item.prizePanel = root.Prizes(isLast ? 104f : 88f);
        item.prizePanel.At(Spot.Right, 40f);
        item.tick = root.Image("tick").Sized(72f, 72f).At(Spot.Right, -14f, 40f).PopsIn().Hidden();
        item.soon = root.Image("hourglass").Sized(64f, 64f).At(Spot.Right, -10f, 40f).Hidden();
    }
}

/// <summary>What a step of the rush has brought.</summary>
[Asset("islandRushRewardsV2")]
internal sealed class IslandRushRewardLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Island rush!";
}
