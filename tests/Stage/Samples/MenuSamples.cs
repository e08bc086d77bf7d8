/*
 * Fills the sign-out question and the settings menu with fixed values, switching on most options
 * so that their entries can be seen.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class MenuSamples
{
    [Sample("logoutPopup")]
    public static void AskToSignOut(LogOutPopup popup) => popup.Render("Ada", canChangePassphrase: true);

    [Sample("settingsPopup")]
    public static void FillSettings(PopUp popup)
    {
        // The menu is a component on the popup's scene object. If it is missing, the call of Init
        // fails with a null reference.
        SettingsMenu menu = popup.SceneObject.Get<SettingsMenu>()!;
        menu.Init("B3C58A21F0", canRemind: true, hasConsentSettings: false, canWithdraw: true, hasFacebookPage: true, hasInstagramPage: true);
        menu.volume.Value = 0.7f;
        menu.RefreshState(liteModeAllowed: true, logOutAllowed: true, canChangePassphrase: true, canVibrate: true);
    }
}
