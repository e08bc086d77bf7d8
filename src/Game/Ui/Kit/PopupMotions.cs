namespace Kestrane.Ombrix;

/// <summary>How popups come into sight, and how they go.</summary>
internal static class PopupMotions
{
    /// <summary>It comes out of nothing and fades into it again, and is heard both times.</summary>
    public static void ComesAndGoes(this PopUp popup, float seconds)
    {
        SoundSource open = popup.Sound("open"), close = popup.Sound("close");
        popup.canvasGroup = popup.With<CanvasGroup>();
        popup.With<Animator>().State("In", seconds).Track(t => popup.canvasGroup.Alpha = t).At(0f, open.Play);
        popup.OnClose.Add(close.Play);
        popup.FadesAway(seconds);
    }

    /// <summary>When it is closed. It has a canvas group already.</summary>
    public static void FadesAway(this PopUp popup, float seconds) => popup.OnClose.Add(() =>
    {
        popup.canvasGroup!.FadeTo(0f, seconds);
        popup.Deactivate(seconds);
    });
}
