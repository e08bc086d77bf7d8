/*
 * Builds what the popups for new cards share: a stage, a button across the screen, a star counter
 * and a note about duplicates, the last two hidden until CardsRevealPopup reaches the duplicates.
 */
namespace Kestrane.Ombrix;

/// <summary>The screen for new cards, and for the stars that duplicates become.</summary>
internal abstract class CardsRevealLayout<TPopup> : CanvasLayout<TPopup> where TPopup : CardsRevealPopup, new()
{
    protected override void Build(Rect root, TPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.Fades();
        root.Fill();
        popup.stage = root.Area().Fill();

        popup.nextButton = root.Button().Fill();
        popup.nextButton.Text("Tap to continue", Look.Hint with { Size = 46f }).At(Spot.Bottom, y: 196f).Breathes();
        popup.playerBlueStarsCounter = root.Add(new CounterLayout("blueStar", 260f)).At(Spot.TopLeft, 56f, 44f).PopsIn().Hidden();

        Rect doubles = root.Chip().At(Spot.Bottom, y: 294f).PopsIn().Hidden();
        // The chip lies above the full-screen button, so presses must pass through it.
        doubles.With<CanvasGroup>().IgnoresPresses = true;
        doubles.Text("Doubles become card stars", Look.Number);
        popup.ContinueToDuplicates.Add(doubles.PopIn);
        popup.OnDeactivate += doubles.Hide;
    }
}
