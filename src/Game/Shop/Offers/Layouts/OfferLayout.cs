namespace Kestrane.Ombrix;

/// <summary>The frame of every offer: the shade behind it, and the animations and sounds for opening and closing.</summary>
internal abstract class OfferLayout<TPopup> : CanvasLayout<TPopup> where TPopup : CommercialPopup, new()
{
    private const float CLOSE_SECONDS = 0.15f, OPEN_SECONDS = 0.12f;

    protected override Rect Frame(Rect root, TPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();

        SoundSource open = root.Sound("open"), close = root.Sound("close");
        popup.OnClose.Add(() =>
        {
            close.Play();
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
        root.With<Animator>().State("In", OPEN_SECONDS).Track(t => popup.canvasGroup.Alpha = t).At(0f, open.Play);
        return root;
    }
}
