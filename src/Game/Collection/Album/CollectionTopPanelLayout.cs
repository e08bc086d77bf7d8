/*
 * Builds the panel above the sets: the progress bar, a foot with the time left and two buttons,
 * and the chest with its prizes. The bar, the timer and the prizes go to the panel, which renders
 * them, whereas both buttons go to the page that was passed in.
 */
namespace Kestrane.Ombrix;

/// <summary>A bar with prizes at its milestones. At its end is the chest with the prize for the full album.</summary>
internal sealed class CollectionTopPanelLayout(CollectionPage page) : CanvasLayout<CollectionTopPanel>
{
    private const float CHEST_SIZE = 190f, PRIZE_SIZE = 54f;

    protected override void Build(Rect root, CollectionTopPanel panel)
    {
        panel.gaeBar = root.Add(new GaeBarLayout("Gold", "collection", width: 730f)).At(Spot.TopLeft, 0f, 8f);
        Rect foot = root.Row(gap: 14f).At(Spot.BottomLeft, 0f, 0f);
        page.infoButton = foot.RoundButton(Look.Info, 84f);
        panel.timeLeftTimer = foot.Countdown();
        // Hidden at first. Completed brings the button in, and both CompletedLast and Available
        // take it away again.
        page.reCompleteButton = foot.SmallButton("Once more!", Look.Green).Sized(270f, 92f).Hidden();
        page.Completed.Add(page.reCompleteButton.PopIn);
        page.CompletedLast.Add(page.reCompleteButton.Hide);
        page.Available.Add(page.reCompleteButton.Hide);

        Rect prize = root.Area().Sized(260f, 204f).At(Spot.Right);
        // The rays are larger than the area of the chest and reach over its neighbours, so they
        // must not catch presses.
        Image rays = prize.Image("rays").Sized(440f, 440f).At(Spot.Middle, y: 30f).Turns();
        (rays.Color, rays.IgnoresPresses) = (new Color(255, 255, 255, 190), true);
        prize.Image("chestGold").Sized(CHEST_SIZE, CHEST_SIZE).At(Spot.Top, y: -34f).Stirs();
        panel.prizePanel = prize.Row(padding: new(18f, 2f, 18f, 6f)).Background("timeChip").At(Spot.Bottom, y: -22f).Prizes(PRIZE_SIZE);
    }
}
