namespace Kestrane.Ombrix;

/// <summary>The common parts of every popup: the shade, the panel and the close button. <c>Build</c> adds the content, from top to bottom.</summary>
internal abstract class PopupLayout<TPopup> : CanvasLayout<TPopup> where TPopup : PopUp, new()
{
    private const float CLOSE_SECONDS = 0.12f;

    protected virtual float Width => Panels.POPUP_WIDTH;

    /// <summary>False for popups that need an answer.</summary>
    protected virtual bool HasCloseButton => true;

    protected override Rect Frame(Rect root, TPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.ComesAndGoes(CLOSE_SECONDS);
        root.Fill().Shade();
        return AddPanel(root, popup);
    }

    /// <summary>Adds the panel that <c>Build</c> fills, with its close button.</summary>
    protected virtual Rect AddPanel(Rect root, TPopup popup)
    {
        Rect panel = root.Panel(Width).PictureId("popup_panel").PopsIn();
        popup.OnClose.Add(() => panel.Transform.ScaleTo(0.8f, CLOSE_SECONDS));
        if (HasCloseButton)
            popup.close = panel.RoundButton(Look.Cross).At(Spot.TopRight, -20f, -28f);
        return panel;
    }
}
