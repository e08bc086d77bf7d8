namespace Kestrane.Ombrix;

/// <summary>A chest that waits on its day of the month, with its prize in front, and stays open from then on. A press lists all its prizes.</summary>
internal sealed class DailyMilestoneLayout(int day, string chest) : CanvasLayout<DailyGift>
{
    public const float SIZE = 156f;

    /// <summary>How far the chest stands above the bar, on which its day is written.</summary>
    private const float ABOVE_BAR = 52f;
    private const float OPENING_SECONDS = 0.5f;
    private const float PLATE = 92f;

    protected override void Build(Rect root, DailyGift gift)
    {
        root.Sized(SIZE, SIZE + ABOVE_BAR);
        gift.dayid = day;
        gift.unlockingDuration = OPENING_SECONDS;

        Image closed = root.Image(chest).Sized(SIZE, SIZE).At(Spot.Top), open = root.Image(chest + "Open").Sized(SIZE, SIZE).At(Spot.Top).Hidden();
        Button look = root.Area().Sized(SIZE, SIZE).At(Spot.Top).With<Button>();
        Image plate = root.PrizePlate(PLATE, out gift.prizePanel).At(Spot.TopRight, -12f, -22f);
        look.OnClick.Add(gift.prizePanel.ShowTooltip);
        look.OnClick.Add(root.Sound("tap").Play);
        root.Text($"{day}", Look.Number).At(Spot.Bottom, y: 2f);
        SoundSource sound = root.Sound("gift");

        gift.OnUnlocking.Add(() =>
        {
            sound.Play();
            root.Animate(OPENING_SECONDS, t => root.SetScale(1f + 0.3f * MathF.Sin(t * MathF.PI)));
            SetOpen(true);
        });
        gift.OnLock.Add(() => SetOpen(false));
        gift.OnUnlock.Add(() => SetOpen(true));

        void SetOpen(bool isOpen)
        {
            open.SceneObject.SetActive(isOpen);
            closed.SceneObject.SetActive(!isOpen);
            plate.SceneObject.SetActive(!isOpen);
            look.SceneObject.SetActive(!isOpen);
        }
    }
}
