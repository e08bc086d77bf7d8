namespace Kestrane.Ombrix;

internal sealed class PageOverlayLayout : CanvasLayout<PageOverlay>
{
    protected override void Build(Rect root, PageOverlay overlay)
    {
        root.Fill();
        overlay.shade = root.Image("white").Fill(Panels.BEYOND);
        overlay.page = root.Add<Image>("Page");
        overlay.closeButton = root.RoundButton(Look.Cross).At(Spot.TopRight, 24f, 24f);
        overlay.closeButton.OnClick.Add(overlay.AskToLeave);
    }
}
