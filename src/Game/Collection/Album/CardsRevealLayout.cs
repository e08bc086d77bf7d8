namespace Kestrane.Ombrix;

/// <summary>The stage for new cards: nothing but them, and the stars that doubles become.</summary>
internal abstract class CardsRevealLayout<TPopup> : CanvasLayout<TPopup> where TPopup : CardsRevealPopup, new()
{
    private const float CLOSE_SECONDS = 0.15f;

    protected override void Build(Rect root, TPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill();
        popup.stage = root.Area().Fill();

        popup.nextButton = root.Button().Fill();
        popup.nextButton.Text("Tap to go on", Look.Hint with { Size = 46f }).At(Spot.Bottom, y: 72f).Breathes();
        popup.playerBlueStarsCounter = root.Add(new CounterLayout("blueStar", 260f)).At(Spot.TopLeft, 56f, 44f).PopsIn().Hidden();

        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t => popup.canvasGroup.Alpha = t);
        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
    }
}
