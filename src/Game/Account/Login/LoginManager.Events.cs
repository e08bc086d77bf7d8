namespace Kestrane.Tarnhold;

/// <summary>What marketing and analytics hear of the login.</summary>
public sealed partial class LoginManager
{
    public enum LoginProvider
    {
        Facebook,
        Apple,
        Guest
    }

    /// <summary>A login is complete. Facebook's button raises it twice: for the connection, and for the choice.</summary>
    public event Action<LoginProvider>? OnPlayerLogin;

    public event Action? OnAppLaunch, OnUserCreated, OnLinkedFacebook, OnLinkedApple;
    public event Action? OnCheckForFacebook, OnFacebookInit, OnFacebookInitialized, OnFacebookActivated;
    public event Action? OnFacebookAccessTokenDetected, OnFacebookAccessTokenNotDetected;
    public event Action? OnLoggingInToFacebook, OnFacebookLoginSucceeded, OnFacebookLoginFailed;
    public event Action? OnCheckForApple, OnAppleUserIdDetected, OnAppleUserIdNotDetected, OnHasAppleUserIdAfterFacebookClicked;
    public event Action? OnLogingInToApple, OnSignInToApple, OnAppleAuthorized, OnAppleNotAuthorized;
    public event Action? OnGuestButtonClicked, OnFacebookButtonClicked, OnAppleButtonClicked, OnPlayButtonClicked;
    public event Action? OnVersionUpdatePopupOpened;

    /// <summary>With the buttons that are shown.</summary>
    public event Action<string>? OnRenderLogin;

    /// <summary>With what the player did.</summary>
    public event Action<string>? OnVersionUpdatePopupClosed;

    /// <summary>With the failure's message.</summary>
    public event Action<string>? OnFailedSignInToApple, OnFailedLoginToApple, OnFacebookLoginException, OnFacebookInitFailed;

    private void SendEvent(string eventName, string newVersion = "", string action = "", string message = "")
    {
        var payload = new Dictionary<string, string> { ["table"] = GetTable(eventName), ["event"] = eventName };

        if (message != "")
            payload["message"] = message;

        switch (eventName)
        {
            case "facebook_login" or "facebook_linked":
                payload["friends_amount"] = player.friendsInfo.Count.ToString();
                break;
            case "privacy_policy_consent_popup_clicked":
                payload["action_taken"] = action;
                break;
            case "privacy_policy_accepted":
                payload["gdpr_popup_version"] = newVersion;
                break;
            case "version_update_popup_opened" or "version_update_popup_closed":
                payload["new_app_version"] = newVersion;
                payload["action_taken"] = action;
                break;
        }

        EventsManager.Instance.SendEvent(payload);
    }

    private static string GetTable(string eventName) => eventName switch
    {
        "anonymous_login" or "render_login" or "guest_clicked" or "reauthenticate_facebook" or "facebook_login" or "apple_login"
            or "privacy_policy_consent_popup_opened" or "privacy_policy_consent_popup_clicked"
            or "version_update_popup_opened" or "version_update_popup_closed" => "login",
        "user_created" or "facebook_linked" or "logged_in_to_facebook" or "facebook_button_clicked" or "facebook_switch_confirmed"
            or "facebook_switch_declined" or "apple_button_clicked" or "apple_linked" => "user_create",
        "privacy_policy_accepted" => "consents",
        _ => "quality"
    };
}
