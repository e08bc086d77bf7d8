namespace Kestrane.Ombrix;

/// <summary>The button of an event at the side of the board, with its picture on a round plate and the time below.</summary>
/// <param name="orFirst">Uses the record's first picture if none is named "badge".</param>
internal sealed class StickerLayout(string picture = "gift", string plate = "stickerBlue", bool orFirst = true) : CanvasLayout<Sticker>
{
    private const float SIZE = 144f;

    /// <summary>Fits the longest time.</summary>
    private const float WIDTH = 200f;
    private const float PICTURE_SIZE = 112f;

    /// <summary>Builds the sticker for badges that add more to it.</summary>
    public void Dress(Rect root, Sticker sticker) => Build(root, sticker);

    protected override void Build(Rect root, Sticker sticker)
    {
        root.Sized(WIDTH, SIZE + 24f);
        sticker.clickButton = root.With<Button>();
        sticker.OnClick.Add(root.Sound("tap").Play);

        Rect face = root.Image(plate).Sized(SIZE, SIZE).At(Spot.Top).PopsIn().Rect;
        sticker.clickButton.OnPress.Add(isDown => face.Transform.ScaleTo(isDown ? 0.9f : 1f, 0.08f));
        Image shown = face.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle).Stirs().PictureId("badge", orFirst);
        shown.KeepsAspect = true;
        sticker.picture = shown;

        sticker.internalTimer = root.Countdown(isQuiet: true).At(Spot.Bottom).TakesTurns();
        sticker.timerText = sticker.internalTimer.text;

        Rect amount = root.Chip().At(Spot.BottomRight, 8f, 38f).Hidden();
        sticker.counter = amount.With<Counter>();
        sticker.counter.text = amount.Text("", Look.Caption);

        Rect padlock = face.Image("lock").Sized(72f, 72f).At(Spot.Right, -12f, 14f).PopsIn().Hidden().Rect;
        sticker.OnLock.Add(padlock.PopIn);
        sticker.OnUnlock.Add(padlock.PopOut);
        sticker.OnLockedClick.Add(padlock.Beat);

        Rect level = face.Chip().At(Spot.Bottom, y: -4f).Hidden();
        sticker.lockText = level.With<TextHolder>();
        (sticker.lockText.textEl, sticker.lockText.template) = (level.Text("", Look.Caption with { Size = 26f }), "Island {0}");
        sticker.OnUnlock.Add(level.Hide);

        sticker.doneMark = face.Image("tick").Sized(72f, 72f).At(Spot.TopRight, -4f, -4f).PopsIn().Hidden();

        sticker.badge = root.Add(new BadgeLayout()).At(Spot.TopRight, 12f, -8f);
    }
}
