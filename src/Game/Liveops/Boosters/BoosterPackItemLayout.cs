namespace Kestrane.Ombrix;

/// <param name="booster">The booster's name. On other pages than the board, the sticker has an id of its own.</param>
internal sealed class BoosterPackItemLayout(string booster, string id = "") : CanvasLayout<BoosterPackItem>
{
    public const float SIZE = 96f;
    private const float LONGEST_TIME = 300f;

    protected override void Build(Rect root, BoosterPackItem sticker)
    {
        sticker.stickerId = id.Length > 0 ? id : booster;
        root.Sized(SIZE, SIZE).PopsIn();
        sticker.clickButton = root.With<Button>();
        sticker.OnClick.Add(root.Sound("tap").Play);

        sticker.internalTimer = root.Countdown(isQuiet: true).At(Spot.Bottom, y: -34f);
        sticker.internalTimer.supportWholeHors = false;
        sticker.timerText = sticker.internalTimer.text;
        root.BoosterFace(booster, SIZE, sticker.internalTimer).At(Spot.Middle);

        // Wider than the sticker, so that the whole text fits.
        Rect amount = root.Area().Sized(LONGEST_TIME, SIZE).At(Spot.Bottom, y: -108f).Chip().At(Spot.Middle).PopsIn().Hidden();
        sticker.amountReceivedText = amount.Text("", Look.Caption);
        sticker.amountReceivedText.IsOneLine = true;
        sticker.OnUpdateAmountReceivedStart.Add(amount.PopIn);
        sticker.OnUpdateAmountReceivedFinished.Add(amount.PopOut);
    }
}
