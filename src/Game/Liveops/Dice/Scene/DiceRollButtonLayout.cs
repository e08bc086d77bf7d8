namespace Kestrane.Ombrix;

/// <summary>The button in the main board's place: a press throws the dice, a long press starts auto-play.</summary>
internal sealed class DiceRollButtonLayout : CanvasLayout<PlayButton>
{
    private const float HOLD_SECONDS = 1f;

    protected override void Build(Rect root, PlayButton button)
    {
        Image face = ActionButtonLayout.AddFace(root, Currencies.DICE_THROWS, "ROLL", out Image sign, out Label word);
        sign.PictureId("currency_sprite");
        ActionButtonLayout.AddAutoPlay(button, face, word, HOLD_SECONDS);
        button.autoText = root.Text("hold for auto", Look.Caption with { Size = 28f }).At(Spot.Top, y: -34f).Hidden();
    }
}
