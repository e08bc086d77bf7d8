namespace Kestrane.Ombrix;

/// <summary>The button in the middle of the wheel: a press turns it, a long press starts auto-play.</summary>
internal sealed class SpinButtonLayout(string token) : CanvasLayout<PlayButton>
{
    public const float SIZE = 264f;
    private const float HOLD_SECONDS = 0.8f;

    protected override void Build(Rect root, PlayButton button)
    {
        Image face = ActionButtonLayout.AddFace(root, token, "SPIN", out _, out Label word);
        root.SetScale(SIZE / ActionButtonLayout.SIZE);
        ActionButtonLayout.AddAutoPlay(button, face, word, HOLD_SECONDS);
    }
}
