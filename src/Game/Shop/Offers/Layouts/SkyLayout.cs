namespace Kestrane.Ombrix;

/// <summary>What floats in the board's sky is placed from here.</summary>
internal sealed class SkyLayout : CanvasLayout<CanvasGroup>
{
    protected override void Build(Rect root, CanvasGroup sky) => root.Sized(1f, 1f);
}
