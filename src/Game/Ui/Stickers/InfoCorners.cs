namespace Kestrane.Ombrix;

internal static class InfoCorners
{
    private const float TOUCH = 96f, SIZE = 62f;

    /// <summary>A small info button at a sticker's lower corner. The area to press is larger than the picture.</summary>
    public static Button InfoCorner(this Rect sticker)
    {
        Rect touch = sticker.Area().Sized(TOUCH, TOUCH).At(Spot.BottomRight, -52f, 18f);
        Button button = touch.With<Button>();
        Image sign = touch.Image("buttonInfo").Sized(SIZE, SIZE).At(Spot.Middle);
        sign.IgnoresPresses = true;
        button.OnPress.Add(isDown => sign.Transform.ScaleTo(isDown ? 0.9f : 1f, 0.08f));
        button.OnClick.Add(touch.Sound("tap").Play);
        return button;
    }
}
