/*
 * Drives the alpha of a popup's CanvasGroup: the "In" state raises it as the popup opens, and
 * closing fades it to 0 and deactivates the popup only after the same time, or the fade wouldn't
 * be seen.
 */
namespace Kestrane.Ombrix;

/// <summary>Fades popups without a panel in and out.</summary>
internal static class Fading
{
    public static void Fades(this PopUp popup, float seconds = 0.15f)
    {
        popup.canvasGroup = popup.With<CanvasGroup>();
        popup.With<Animator>().State("In", seconds).Track(t => popup.canvasGroup.Alpha = t);
        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, seconds);
            popup.Deactivate(seconds);
        });
    }
}
