namespace Kestrane.Ombrix;

/// <summary>The area over the board in which floating offers are placed.</summary>
internal sealed class SkyLayout : CanvasLayout<CanvasGroup>
{
    protected override void Build(Rect root, CanvasGroup sky) => root.Sized(1f, 1f);
}
