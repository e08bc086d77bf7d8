namespace Kestrane.Ombrix;

internal static class PopupMotions
{
    /// <summary>Fades the popup in and out, with a sound for each.</summary>
    public static void ComesAndGoes(this PopUp popup, float seconds)
    {
        SoundSource open = popup.Sound("open"), close = popup.Sound("close");
        popup.canvasGroup = popup.With<CanvasGroup>();
        popup.With<Animator>().State("In", seconds).Track(t => popup.canvasGroup.Alpha = t).At(0f, open.Play);
        popup.OnClose.Add(close.Play);
        popup.FadesAway(seconds);
    }

    /// <summary>Fades the popup out when it closes. The popup needs a canvas group.</summary>
    public static void FadesAway(this PopUp popup, float seconds) => popup.OnClose.Add(() =>
    {
        popup.canvasGroup!.FadeTo(0f, seconds);
        popup.Deactivate(seconds);
    });
}
