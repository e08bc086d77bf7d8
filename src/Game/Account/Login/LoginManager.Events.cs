/*
 * Reports the steps of the login over two separate channels. C# events tell listeners inside the
 * game what happened, while SendEvent builds a dictionary of strings and hands it to
 * EventsManager. Neither channel triggers the other, so a step that belongs in both, such as a
 * click on the guest button, has to raise its event and call SendEvent itself. GetTable picks the
 * destination table from the event's name alone.
 */
namespace Kestrane.Tarnhold;

/// <summary>The events of the login that marketing and analytics listen to.</summary>
public sealed partial class LoginManager
{
    /// <summary>
    /// These texts leave the game as the payload's "event" value and also select the table and the
    /// extra fields. A new name needs an entry in GetTable, or it lands in "quality".
    /// </summary>
    private const string EVENT_ANON_LOGIN = "anonymous_login";
    private const string EVENT_USER_CREATED = "user_created";
    private const string EVENT_RENDER_LOGIN = "render_login";
    private const string EVENT_GUEST_CLICKED = "guest_clicked";
    private const string EVENT_FB_BTN_CLICKED = "facebook_button_clicked";
    private const string EVENT_FB_LOGIN = "facebook_login";
    private const string EVENT_FB_LINKED = "facebook_linked";
    private const string EVENT_FB_REAUTH = "reauthenticate_facebook";
    private const string EVENT_LOGGED_IN_TO_FB = "logged_in_to_facebook";
    private const string EVENT_FB_SWITCH_CONFIRMED = "facebook_switch_confirmed";
    private const string EVENT_FB_SWITCH_DECLINED = "facebook_switch_declined";
    private const string EVENT_APPLE_BTN_CLICKED = "apple_button_clicked";
    private const string EVENT_APPLE_LOGIN = "apple_login";
    private const string EVENT_APPLE_LINKED = "apple_linked";
    private const string PRIVACY_POLICY_POPUP_OPENED = "privacy_policy_consent_popup_opened";
    private const string PRIVACY_POLICY_POPUP_CLICKED = "privacy_policy_consent_popup_clicked";
    private const string EVENT_PRIVACY_POLICY_ACCEPTED = "privacy_policy_accepted";
    private const string VERSION_UPDATE_POPUP_OPENED = "version_update_popup_opened";
    private const string VERSION_UPDATE_POPUP_CLOSED = "version_update_popup_closed";

    /// <summary>
    /// The panel's play button also counts as Apple.
    /// </summary>
    public enum LoginProvider
    {
        Facebook,
        Apple,
        Guest
    }

    /// <summary>A login is complete. The Facebook button raises this twice: for the connection, and for the choice.</summary>
    public event Action<LoginProvider>? OnPlayerLogin;

    public event Action? OnAppLaunch, OnUserCreated, OnLinkedFacebook, OnLinkedApple;
    public event Action? OnCheckForFacebook, OnFacebookInit, OnFacebookInitialized, OnFacebookActivated;
    public event Action? OnFacebookAccessTokenDetected, OnFacebookAccessTokenNotDetected;
    /// <summary>
    /// Success here means only that the Facebook sign-in worked. Linking or switching the account
    /// comes afterwards, and an exception there raises OnFacebookLoginException instead of
    /// OnFacebookLoginFailed.
    /// </summary>
    public event Action? OnLoggingInToFacebook, OnFacebookLoginSucceeded, OnFacebookLoginFailed;
    public event Action? OnCheckForApple, OnAppleUserIdDetected, OnAppleUserIdNotDetected, OnHasAppleUserIdAfterFacebookClicked;
    public event Action? OnLogingInToApple, OnSignInToApple, OnAppleAuthorized, OnAppleNotAuthorized;
    /// <summary>
    /// OnGuestButtonClicked is also raised without a click, when guest is the only way to log in
    /// and the panel is skipped.
    /// </summary>
    public event Action? OnGuestButtonClicked, OnFacebookButtonClicked, OnAppleButtonClicked, OnPlayButtonClicked;
    public event Action? OnVersionUpdatePopupOpened;

    /// <summary>Raised with the buttons that the login panel shows.</summary>
    public event Action<string>? OnRenderLogin;

    /// <summary>Raised with the player's answer.</summary>
    public event Action<string>? OnVersionUpdatePopupClosed;

    /// <summary>Raised with the error message.</summary>
    public event Action<string>? OnFailedSignInToApple, OnFailedLoginToApple, OnFacebookLoginException, OnFacebookInitFailed;

    /// <summary>
    /// Only a non-empty message is sent with whatever event it accompanies. The other two arguments
    /// are dropped unless a case below uses them: render_login with the message "guest " yields
    /// just table "login", the event and the message.
    /// </summary>
    private void SendEvent(string eventName, string newVersion = "", string action = "", string message = "")
    {
        var payload = new Dictionary<string, string> { ["table"] = GetTable(eventName), ["event"] = eventName };

        if (message != "")
            payload["message"] = message;

        switch (eventName)
        {
            case EVENT_FB_LOGIN or EVENT_FB_LINKED:
                // Counts the friends held at this moment, so Connected reads them again before it
                // sends either event.
                payload["friends_amount"] = player.friendsInfo.Count.ToString();
                break;
            case PRIVACY_POLICY_POPUP_CLICKED:
                payload["action_taken"] = action;
                break;
            case EVENT_PRIVACY_POLICY_ACCEPTED:
                // The same argument carries the popup's version here, but the app's version in the
                // update events below.
                payload["gdpr_popup_version"] = newVersion;
                break;
            case VERSION_UPDATE_POPUP_OPENED or VERSION_UPDATE_POPUP_CLOSED:
                payload["new_app_version"] = newVersion;
                payload["action_taken"] = action;
                break;
        }

        EventsManager.Instance.SendEvent(payload);
    }

    /// <summary>
    /// Related events can go to different tables: facebook_login goes to "login", but
    /// facebook_linked to "user_create".
    /// </summary>
    private static string GetTable(string eventName) => eventName switch
    {
        EVENT_ANON_LOGIN or EVENT_RENDER_LOGIN or EVENT_GUEST_CLICKED or EVENT_FB_REAUTH or EVENT_FB_LOGIN or EVENT_APPLE_LOGIN
            or PRIVACY_POLICY_POPUP_OPENED or PRIVACY_POLICY_POPUP_CLICKED
            or VERSION_UPDATE_POPUP_OPENED or VERSION_UPDATE_POPUP_CLOSED => "login",
        EVENT_USER_CREATED or EVENT_FB_LINKED or EVENT_LOGGED_IN_TO_FB or EVENT_FB_BTN_CLICKED or EVENT_FB_SWITCH_CONFIRMED
            or EVENT_FB_SWITCH_DECLINED or EVENT_APPLE_BTN_CLICKED or EVENT_APPLE_LINKED => "user_create",
        EVENT_PRIVACY_POLICY_ACCEPTED => "consents",
        _ => "quality"
    };
}
