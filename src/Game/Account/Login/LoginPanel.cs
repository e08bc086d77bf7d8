/*
 * Shows the login buttons and turns a tap into an event for whoever owns the panel. Render picks
 * the visible buttons and opens the panel. A guest tap is answered at once only if Facebook isn't
 * on offer; otherwise the second screen opens, and its own buttons make the choice. Final choices
 * go through Choose.
 */
namespace Kestrane.Ombrix;

/// <summary>Lets the player choose between a guest account and a sign-in.</summary>
public sealed class LoginPanel : Component, IShowsPictures
{
    [SceneData] internal Button FacebookButton = null!, GuestButton = null!, AppleButton = null!, PlayButton = null!;

    /// <summary>The buttons of the second screen, which recommends the sign-in once more to guests.</summary>
    [SceneData] internal Button FacebookSecondButton = null!, GuestSecondButton = null!;
    [SceneData] internal float openFacebookPopupDelay;

    /// <summary>Shows the reward for connecting Facebook.</summary>
    [SceneData] internal Rect? FacebookTooltip;

    public readonly SceneEvent OnFacebookClick = new(), OnGuestClick = new(), OnAppleClick = new(), OnPlayClick = new();
    public readonly SceneEvent OnActive = new();

    /// <summary>Raised before and after the second screen opens.</summary>
    public readonly SceneEvent BeforeOpenFacebookPopupDelay = new(), AfterOpenFacebookPopupDelay = new();

    /// <summary>
    /// Kept from the latest Render, because ChooseGuest needs it only when the tap comes.
    /// </summary>
    private bool isFacebookAvailable;

    public override void Created()
    {
        base.Created();
        AppleButton.OnClick.Add(() => Choose(OnAppleClick));
        PlayButton.OnClick.Add(() => Choose(OnPlayClick));
        FacebookButton.OnClick.Add(ChooseFacebook);
        FacebookSecondButton.OnClick.Add(ChooseFacebook);
        GuestButton.OnClick.Add(ChooseGuest);
        GuestSecondButton.OnClick.Add(() => Choose(OnGuestClick));
    }

    public void Render(bool showFacebook, bool showGuest, bool showApple, bool showPlay)
    {
        isFacebookAvailable = showFacebook;
        FacebookButton.SceneObject.SetActive(showFacebook);
        GuestButton.SceneObject.SetActive(showGuest);
        AppleButton.SceneObject.SetActive(showApple);
        PlayButton.SceneObject.SetActive(showPlay);
        this.Show();
        OnActive.Raise();
    }

    public async Task RenderFacebookTooltip(IReadOnlyList<Dictionary<string, object?>> images)
    {
        // Awaited first, so the tooltip stays hidden if loading the pictures throws.
        await this.ShowPictures(images);
        FacebookTooltip?.Show();
    }

    private void ChooseGuest()
    {
        if (isFacebookAvailable)
            OpenSecondScreen().Forget("Opening the second login screen");
        else
            Choose(OnGuestClick);
    }

    private async Task OpenSecondScreen()
    {
        BeforeOpenFacebookPopupDelay.Raise();
        // The token ties the wait to this panel's life.
        await Clock.Delay(openFacebookPopupDelay, UntilDestroyed);
        AfterOpenFacebookPopupDelay.Raise();
    }

    private void ChooseFacebook()
    {
        // Brings the guest button back even if Render hid it. Choose hides the whole panel next,
        // so this shows only when the panel reopens.
        GuestButton.Show();
        Choose(OnFacebookClick);
    }

    private void Choose(SceneEvent choice)
    {
        // Hidden before the event, so that a listener may show the panel again without this
        // undoing it.
        this.Hide();
        choice.Raise();
    }
}
