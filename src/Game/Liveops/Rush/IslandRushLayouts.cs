namespace Kestrane.Ombrix;

/// <summary>How far the player is, and the way to go.</summary>
internal abstract class IslandRushLayout : PopupLayout<IslandRushPopup>
{
    protected sealed override void Build(Rect panel, IslandRushPopup popup)
    {
        panel.Ribbon("Island rush", "ribbonRush");
        Rect head = panel.Row(gap: 24f);
        head.Image("raceFlag").Sized(84f, 84f).PictureId("currency_sprite");
        popup.counterText = head.Text("", Look.Number with { Size = 56f });
        Rect time = head.Chip();
        popup.timeText = time.Text("", Look.Caption);
        popup.OnNoTimer.Add(time.Hide);

        AddWay(panel, popup);
        popup.playerImage = (popup.grandItem ?? popup.items[0]).playerPlace.Image("fox").Sized(112f, 112f).At(Spot.Middle);
        popup.playerImage.KeepsAspect = true;
        popup.OnPlayerMoveStart.Add(panel.Sound("whoosh").Play);
        popup.OnShowPrizeAnimation.Add(() => popup.playerImage.Burst(Bursts.Confetti));
        popup.actionButton = panel.MainButton("Let's build!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }

    protected abstract void AddWay(Rect panel, IslandRushPopup popup);
}

/// <summary>Flags along a way that scrolls: the last one, with the largest prize, stays on top.</summary>
[Asset("islandRushV2")]
internal sealed class IslandRushClimbLayout : IslandRushLayout
{
    private const float GAP = 14f;
    private const int SEEN = 4;

    protected override void AddWay(Rect panel, IslandRushPopup popup)
    {
        popup.grandItem = panel.Add(new IslandRushItemLayout(isLast: true));
        popup.scroller = panel.Scroll().Sized(IslandRushItemLayout.WIDTH, SEEN * (IslandRushItemLayout.HEIGHT + GAP) - GAP);
        Rect way = popup.scroller.Content.Column(gap: GAP);
        popup.addItem = () =>
        {
            IslandRushItem next = way.Add(new IslandRushItemLayout(isLast: false));
            next.Transform.SiblingIndex = 0;
            return next;
        };
    }
}

/// <summary>Some of the islands side by side, and a bar above them.</summary>
[Asset("islandRush")]
internal sealed class IslandRushRowLayout : IslandRushLayout
{
    private const int PLACES = 3;
    private const float WIDTH = 790f, GAP = 20f;

    protected override void AddWay(Rect panel, IslandRushPopup popup)
    {
        popup.bar = panel.Bar("barOrange", WIDTH);
        Rect way = panel.Row(gap: GAP);
        for (int i = 0; i < PLACES; i++)
            popup.items.Add(way.Add(new IslandRushCardLayout((WIDTH - GAP * (PLACES - 1)) / PLACES)));
    }
}

internal sealed class IslandRushCardLayout(float width) : CanvasLayout<IslandRushItem>
{
    private const float HEIGHT = 400f, NAME_HEIGHT = 76f, MARGIN = 14f;

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(width, HEIGHT).Background("row");
        item.hasName = true;
        item.step = root.Area().Sized(width - 2f * MARGIN, NAME_HEIGHT).At(Spot.Top, y: 18f).Text("", Look.Caption).At(Spot.Middle);
        item.playerPlace = root.Area().Sized(120f, 120f).At(Spot.Bottom, y: 24f);
        item.prizePanel = root.Prizes(88f);
        item.prizePanel.At(Spot.Middle, y: 24f);
        item.tick = root.Image("tick").Sized(72f, 72f).At(Spot.TopRight, -26f, -30f).PopsIn().Hidden();
        item.soon = root.Image("hourglass").Sized(64f, 64f).At(Spot.TopRight, -10f, -10f).Hidden();
        item.padlock = root.Image("lock").Sized(56f, 56f).At(Spot.TopRight, -10f, -10f).Hidden();
    }
}

internal sealed class IslandRushItemLayout(bool isLast) : CanvasLayout<IslandRushItem>
{
    internal const float WIDTH = 790f, HEIGHT = 150f;
    private const float LAST_HEIGHT = 176f;

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(WIDTH, isLast ? LAST_HEIGHT : HEIGHT).Background(isLast ? "cardGold" : "row");
        item.playerPlace = root.Area().Sized(120f, 120f).At(Spot.Left, 20f);
        item.playerPlace.Image("raceFlag").Sized(64f, 64f).At(Spot.Middle).PictureId("currency_sprite");
        item.step = root.Text("", Look.Strong with { Align = Spot.Left }).At(Spot.Left, 156f);
        item.prizePanel = root.Prizes(isLast ? 104f : 88f);
        item.prizePanel.At(Spot.Right, 40f);
        item.tick = root.Image("tick").Sized(64f, 64f).At(Spot.Right, 4f, 38f).PopsIn().Hidden();
        item.soon = root.Image("hourglass").Sized(60f, 60f).At(Spot.Right, 4f, 38f).Hidden();
        item.padlock = item.playerPlace.Image("lock").Sized(52f, 52f).At(Spot.BottomRight, 8f, 8f).Hidden();
    }
}

/// <summary>What a step of the rush has brought.</summary>
internal abstract class IslandRushRewardLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Island rush!";
}

[Asset("islandRushRewardsV2")]
internal sealed class IslandRushClimbRewardLayout : IslandRushRewardLayout;

[Asset("islandRushRewards")]
internal sealed class IslandRushRowRewardLayout : IslandRushRewardLayout;
