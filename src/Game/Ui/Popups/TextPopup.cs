using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>
/// A short message that closes by itself, and at once when another popup waits for it. If it is rendered again while visible, its time starts anew.
/// </summary>
public class TextPopup : PopUp
{
    [SceneData] internal Label? text;
    [SceneData] internal string template = "{0}";
    [SceneData] internal float closeDelay;

    public readonly SceneEvent OnOpen = new();

    private bool isShown, isJustOpen;
    private Routine? closing;

    public override void Created()
    {
        base.Created();
        OnOthersWait += () => base.Deactivate(0f);
    }

    public void Render(string message)
    {
        if (text.Exists())
            text.Text = string.Format(CultureInfo.InvariantCulture, template, message);
        if (!isShown)
            return;

        isJustOpen = true;
        OnOpen.Raise();
        Close();
    }

    public override void Enabled()
    {
        base.Enabled();
        isShown = true;
        Close();
    }

    public override void Disabled()
    {
        isShown = isJustOpen = false;
        base.Disabled();
    }

    public override void Close()
    {
        closing?.Stop();
        closing = StartRoutine(CloseSoon());
    }

    public override void Deactivate(float seconds) => DeactivateUnlessReopened(seconds).Forget("Closing a message");

    private IEnumerator<Wait> CloseSoon()
    {
        yield return Wait.Seconds(closeDelay);

        // The flag is cleared first, because a handler of this event may deactivate the popup at once.
        isJustOpen = false;
        OnClose.Raise(id);
    }

    private async Task DeactivateUnlessReopened(float seconds)
    {
        await Clock.Delay(seconds, UntilDestroyed);
        if (!isJustOpen)
            base.Deactivate(0f);
    }
}
