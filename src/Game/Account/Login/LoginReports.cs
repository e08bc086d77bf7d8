/*
 * Turns login events into flat sets of text fields and hands them to EventsManager. Send puts in
 * the table and the event name, then adds the fields that belong to that event, while GetTable
 * picks the table from the name alone. The constants serve both as the names sent and as the cases
 * of the two switches.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports to analytics what happens during the login.</summary>
internal sealed class LoginReports(Player player)
{
    public const string EVENT_ANON_LOGIN = "anonymous_login";
    public const string EVENT_USER_CREATED = "user_created";
    public const string EVENT_RENDER_LOGIN = "render_login";
    public const string EVENT_GUEST_CLICKED = "guest_clicked";
    public const string EVENT_FB_BTN_CLICKED = "facebook_button_clicked";
    public const string EVENT_FB_LOGIN = "facebook_login";
    public const string EVENT_FB_LINKED = "facebook_linked";
    public const string EVENT_FB_REAUTH = "reauthenticate_facebook";
    public const string EVENT_LOGGED_IN_TO_FB = "logged_in_to_facebook";
    public const string EVENT_FB_SWITCH_CONFIRMED = "facebook_switch_confirmed";
    public const string EVENT_FB_SWITCH_DECLINED = "facebook_switch_declined";
    public const string EVENT_APPLE_BTN_CLICKED = "apple_button_clicked";
    public const string EVENT_APPLE_LOGIN = "apple_login";
    public const string EVENT_APPLE_LINKED = "apple_linked";
    public const string PRIVACY_POLICY_POPUP_OPENED = "privacy_policy_consent_popup_opened";
    public const string PRIVACY_POLICY_POPUP_CLICKED = "privacy_policy_consent_popup_clicked";
    public const string EVENT_PRIVACY_POLICY_ACCEPTED = "privacy_policy_accepted";
    public const string VERSION_UPDATE_POPUP_OPENED = "version_update_popup_opened";
    public const string VERSION_UPDATE_POPUP_CLOSED = "version_update_popup_closed";

    /// <summary>
    /// Arguments that an event has no use for are dropped, except the message, which goes along
    /// with any event. For example, Send(VERSION_UPDATE_POPUP_CLOSED, "1.4.0", "x") yields table
    /// "login", the event name, new_app_version "1.4.0" and action_taken "x", whereas the same
    /// arguments with EVENT_GUEST_CLICKED yield only table and event.
    /// </summary>
    public void Send(string eventName, string newVersion = "", string action = "", string message = "")
    {
        var payload = new Dictionary<string, string> { ["table"] = GetTable(eventName), ["event"] = eventName };

        if (message != "")
            payload["message"] = message;

        switch (eventName)
        {
            case EVENT_FB_LOGIN or EVENT_FB_LINKED:
                // Counted at the moment of sending, so the player's friends have to be loaded
                // before this event is reported.
                payload["friends_amount"] = player.friendsInfo.Count.ToString();
                break;
            case PRIVACY_POLICY_POPUP_CLICKED:
                payload["action_taken"] = action;
                break;
            case EVENT_PRIVACY_POLICY_ACCEPTED:
                // Here newVersion carries the version of the privacy policy, not that of the app.
                payload["gdpr_popup_version"] = newVersion;
                break;
            case VERSION_UPDATE_POPUP_OPENED or VERSION_UPDATE_POPUP_CLOSED:
                payload["new_app_version"] = newVersion;
                // Stays in the payload as an empty text when the caller gives no action, as
                // happens when the popup opens.
                payload["action_taken"] = action;
                break;
        }

        EventsManager.Instance.SendEvent(payload);
    }

    /// <summary>
    /// A new event needs an entry here too, or it lands in "quality" without any error.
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
