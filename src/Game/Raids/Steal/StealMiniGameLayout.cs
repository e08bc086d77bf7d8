namespace Kestrane.Ombrix;

/// <summary>The sleeping opponent is at the top, with nine chests in the sand below, and the coins in the sack at the bottom.</summary>
[Asset("stealMiniGame")]
internal sealed class StealMiniGameLayout : CanvasLayout<StealMiniGame>
{
    private const int COLUMNS = 3, ROWS = 3;
    private const float ROW = 252f, COLUMN = 318f;

    /// <summary>The height of the middle row, relative to the screen's middle, where the world is at the same place in every window.</summary>
    private const float HEIGHT = -48f;

    /// <summary>The sand rises, so the chests further up are a little smaller and closer to the middle.</summary>
    private const float SMALLEST = 0.88f, STEP = 0.06f;

    protected override void Build(Rect screen, StealMiniGame steal)
    {
        screen.Fill();
        steal.stage = screen.SceneObject.Scene.Add(new StealStageLayout()).Behind(steal);
        steal.avatarCard = screen.Add(new NamePlateLayout()).At(Spot.TopLeft, 32f, 32f);
        steal.avatarCard.OpensOwner(() => steal.popUps);
        steal.boosterBanner = screen.Image("ribbonSteal").Sized(480f, 116f).At(Spot.TopLeft, 24f, 196f).Rect;
        steal.boosterMultiplierIndicator =
            steal.boosterBanner.Text("", Look.HeadingOnColor with { Size = 40f }).Fill(new(60f, 8f, 60f, 34f));
        for (int i = 0; i < COLUMNS * ROWS; i++)
        {
            float size = SMALLEST + STEP * (i / COLUMNS);
            StealGameItem box = screen.Add(new StealGameItemLayout());
            box.At(Spot.Middle, (i % COLUMNS - 1) * COLUMN * size, HEIGHT + (1 - i / COLUMNS) * ROW);
            box.SetScale(size);
            steal.stealGameItem.Add(box);
        }

        steal.hint = steal.stealGameItem[0].TappingHand().At(Spot.Middle, 60f, -60f).Hidden();
        steal.sack = screen.Area();
        steal.score = screen.Add(new LootLayout(width: 530f)).At(Spot.BottomRight, 36f, 212f);
        steal.score.counter.picture = steal.sack;

        // Below the coins, where the button to go on appears at the end.
        steal.rule = screen.Text("Open until jackpot or alarm!", Look.Hint with { Size = 38f }).Sized(560f, 60f).At(Spot.BottomRight, 20f, 108f);

        // Far from the chests, and from the tabs that were there a moment before.
        steal.leaveButton = screen.SmallButton("Leave", Look.Blue).At(Spot.TopRight, 32f, 48f).PopsIn().Hidden();
        steal.quitButton = screen.MainButton("Continue", Look.Green).At(Spot.BottomRight, 72f, 44f).PopsIn().Hidden();
    }
}
