namespace Kestrane.Ombrix;

/// <summary>The popup of the island rush, with the player's progress and the islands on the way.</summary>
internal abstract class IslandRushLayout : PopupLayout<IslandRushPopup>
{
    protected override float Width => 980f;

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

/// <summary>Shows the islands in a scrolling list. The last one, with the largest prize, stays above it.</summary>
[Asset("islandRushV2")]
internal sealed class IslandRushClimbLayout : IslandRushLayout
{
    private const float HEIGHT = 800f;

    protected override void AddWay(Rect panel, IslandRushPopup popup)
    {
        popup.grandItem = panel.Add(new IslandRushGoalLayout());
        Rect sea = panel.Sea(IslandRushItemLayout.WIDTH, HEIGHT);
        popup.scroller = sea.Scroll().Fill();
        Rect way = popup.scroller.Content.Column(padding: new(Top: 24f, Bottom: 36f));
        popup.addItem = () =>
        {
            IslandRushItem next = way.Add(new IslandRushItemLayout(isRight: popup.items.Count % 2 == 1));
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
    private const float WIDTH = 852f, GAP = 14f;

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
    private const float HEIGHT = 520f, NAME_HEIGHT = 60f, ISLAND = 230f;

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(width, HEIGHT);
        root.Sea(width, HEIGHT);
        item.hasName = true;
        Image island = root.Image("rushFlag").Sized(ISLAND, ISLAND).At(Spot.Top, y: 84f);
        item.playerPlace = island.Area().Sized(112f, 112f).At(Spot.Middle, 22f, -14f);
        item.step = root.Area().Sized(width - 16f, NAME_HEIGHT).At(Spot.Top, y: 18f)
            .Text("", Look.HeadingOnColor with { Size = 34f, OutlineWidth = 4f }).At(Spot.Middle);
        item.prizePanel = root.PrizesWithin(94f, width - 24f);
        item.prizePanel.At(Spot.Bottom, y: 34f);
        item.AddMarks(island);
    }
}

/// <summary>The last island of the way.</summary>
internal sealed class IslandRushGoalLayout : CanvasLayout<IslandRushItem>
{
    private const float HEIGHT = 210f, ISLAND = 200f;

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(IslandRushItemLayout.WIDTH, HEIGHT).Background("cardGold");
        Image island = root.Image("rushFlag").Sized(ISLAND, ISLAND).At(Spot.Left, 16f, 6f);
        item.playerPlace = island.Area().Sized(112f, 112f).At(Spot.Middle, 18f, -12f);
        item.step = root.Area().Sized(250f, 120f).At(Spot.Left, 226f).Text("", Look.Heading).Fill();
        item.prizePanel = root.PrizesWithin(124f, 330f);
        item.prizePanel.At(Spot.Right, 36f);
        item.AddMarks(island);
    }
}

/// <summary>An island, and the bridge to the next one above, on the other side.</summary>
internal sealed class IslandRushItemLayout(bool isRight) : CanvasLayout<IslandRushItem>
{
    internal const float WIDTH = 852f;
    private const float HEIGHT = 212f, ISLAND = 204f, ASIDE = 214f, PLANK = 50f;

    /// <summary>The places of the bridge's planks, as shares of the way between the middles of two islands.</summary>
    private static readonly float[] planks = [0.3f, 0.43f, 0.56f, 0.69f];

    protected override void Build(Rect root, IslandRushItem item)
    {
        root.Sized(WIDTH, HEIGHT);
        float side = isRight ? 1f : -1f;
        item.bridge = AddBridge(root, side, "plank");
        item.gap = AddBridge(root, side, "plankPlace");

        Image island = root.Image("rushFlag").Sized(ISLAND, ISLAND).At(Spot.Middle, side * ASIDE);
        item.playerPlace = island.Area().Sized(112f, 112f).At(Spot.Middle, 18f, -12f);
        Rect plate = root.Column(gap: 0f, padding: new(28f, 8f, 28f, 14f)).Background("row").At(Spot.Middle, -side * (ASIDE - 24f), -24f);
        item.step = plate.Text("", Look.Strong with { Size = 34f });
        item.prizePanel = plate.PrizesWithin(92f, 360f);
        item.AddMarks(island);
    }

    private static Rect AddBridge(Rect root, float side, string picture)
    {
        Rect bridge = root.Area().At(Spot.Middle).Hidden();
        float tilt = float.RadiansToDegrees(MathF.Atan2(HEIGHT, -side * 2f * ASIDE));
        foreach (float share in planks)
        {
            Image plank = bridge.Image(picture).Sized(PLANK, PLANK * 1.6f).At(Spot.Middle, side * ASIDE * (1f - 2f * share), HEIGHT * share);
            plank.Transform.LocalAngles = new Vector3(0f, 0f, tilt);
            plank.IgnoresPresses = true;
        }

        return bridge;
    }
}

internal static class IslandRushViews
{
    /// <summary>Adds water with round corners and a few waves.</summary>
    public static Rect Sea(this Component parent, float width, float height)
    {
        const float STEP = 190f;
        Rect sea = parent.Framed(width, height, out _);
        sea.Image("pageSet2").Fill();
        for (int i = 0; i * STEP < height; i++)
        {
            Image waves = sea.Image("waves").Sized(1600f, 373f).At(Spot.Top, i % 2 * 70f, 60f + i * STEP);
            (waves.Color, waves.IgnoresPresses) = (new Color(255, 255, 255, 70), true);
        }

        return sea;
    }

    public static void AddMarks(this IslandRushItem item, Image island)
    {
        item.tick = island.Image("tick").Sized(76f, 76f).At(Spot.TopRight, -4f, 8f).PopsIn().Hidden();
        item.soon = island.Image("hourglass").Sized(72f, 72f).At(Spot.Bottom, y: 10f).Hidden();
        item.padlock = island.Image("lock").Sized(72f, 72f).At(Spot.Bottom, y: 10f).Hidden();
    }
}

/// <summary>Shows the prize of a step of the rush.</summary>
internal abstract class IslandRushRewardLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Island rush!";
}

[Asset("islandRushRewardsV2")]
internal sealed class IslandRushClimbRewardLayout : IslandRushRewardLayout;

[Asset("islandRushRewards")]
internal sealed class IslandRushRowRewardLayout : IslandRushRewardLayout;
