namespace Kestrane.Ombrix;

/// <summary>A short message over the board, which closes by itself and lets presses through.</summary>
internal abstract class MessageLayout : CanvasLayout<TextPopup>
{
    private const float RISE = 60f;
    private const float CLOSE_SECONDS = 0.2f;

    protected virtual float SecondsToRead => 1.6f;

    /// <param name="card">The message's content is laid out here from top to bottom.</param>
    protected abstract void Fill(Rect card, TextPopup popup);

    protected sealed override void Build(Rect root, TextPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.isCanBeOverlay = true;
        popup.closeDelay = SecondsToRead;

        root.Fill();
        Rect place = root.Area().Fill();
        CanvasGroup group = place.With<CanvasGroup>();
        Rect card = place.Column(gap: 4f, padding: new(56f, 28f, 56f, 36f)).At(Spot.Top, y: Place.BELOW_BAR).Background("chip").PopsIn();
        card.SceneObject.Get<Image>()!.IgnoresPresses = true;
        Fill(card, popup);

        popup.OnOpen.Add(card.Beat);
        popup.OnClose.Add(() =>
        {
            place.SlideTo(new Vector2(0f, RISE), CLOSE_SECONDS);
            group.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t =>
        {
            place.AnchoredPosition = Vector2.Zero;
            group.Alpha = t;
        });
    }
}
