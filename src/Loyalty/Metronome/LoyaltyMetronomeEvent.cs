#pragma warning disable IDE1006 // Named as they are sent.
using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>A report of the loyalty program. The names of its public members are those that are sent.</summary>
internal abstract class LoyaltyMetronomeEvent : IMetronomeEventV2
{
    public abstract string event_type { get; }
    public virtual string sdk_name => "Brumedo.Loyalty";
    public virtual string sdk_version => "1.0.0";
    public virtual string SdkName => sdk_name;
    public virtual string SdkVersion => sdk_version;
}

internal static class LoyaltyMetronomeEventTypes
{
    public const string CallbackResult = "loyalty.sdk.callback_result";
    public const string DeepLinkProceed = "loyalty.sdk.deeplink_proceed";
    public const string DeepLinkReceived = "loyalty.sdk.deeplink_received";
    public const string EligibilityChecked = "loyalty.widget.eligibility_checked";
    public const string WidgetLaunchStarted = "loyalty.sdk.widget_launch_started";
    public const string WidgetClosed = "loyalty.sdk.widget_closed";
    public const string WidgetOpened = "loyalty.sdk.widget_opened";
    public const string WidgetReady = "loyalty.sdk.widget_ready";
    public const string WidgetMetadataSent = "loyalty.sdk.widget_metadata_sent";
    public const string WidgetShowFailed = "loyalty.sdk.widget_show_failed";
}

/// <summary>Reports the game's answer to a question of the program.</summary>
internal sealed class CallbackResultEvent : LoyaltyMetronomeEvent
{
    public readonly string callback_name;
    public readonly string result;
    public readonly string? error;
    public readonly string? extra;

    private CallbackResultEvent(string callbackName, string result, string? error, string? extra)
    {
        callback_name = callbackName;
        this.result = result;
        this.error = error;
        this.extra = extra;
    }

    public override string event_type => LoyaltyMetronomeEventTypes.CallbackResult;

    public static CallbackResultEvent Result(string callbackName, bool result, string? extra = null) =>
        new(callbackName, result ? "true" : "false", null, extra);
    public static CallbackResultEvent Fail(string callbackName, string error, string? extra = null) =>
        new(callbackName, "error", error, extra);
    public static CallbackResultEvent Canceled(string callbackName, string? extra = null) =>
        new(callbackName, "canceled", null, extra);
}

internal sealed class DeepLinkReceivedEvent(string url, string authHandoffType) : LoyaltyMetronomeEvent
{
    public readonly string url = url;
    public readonly string auth_handoff_type = authHandoffType;

    public override string event_type => LoyaltyMetronomeEventTypes.DeepLinkReceived;
}

/// <param name="redirect">Whether the link contained the page to return to.</param>
internal sealed class DeepLinkProceedEvent(string url, bool redirect) : LoyaltyMetronomeEvent
{
    public readonly string url = url;
    public readonly bool redirect = redirect;

    public override string event_type => LoyaltyMetronomeEventTypes.DeepLinkProceed;
}

/// <summary>Reports that the player is logged in and that the status is known.</summary>
/// <param name="timestamp">The time in Unix milliseconds.</param>
internal sealed class EligibilityCheckedEvent(long timestamp, string studioCode, string studioUserId) : LoyaltyMetronomeEvent
{
    public override string event_type => LoyaltyMetronomeEventTypes.EligibilityChecked;
    public long timestamp { get; } = timestamp;
    public string studio_code { get; } = studioCode;
    public string studio_user_id { get; } = studioUserId;
}

internal static class FailureReports
{
    /// <summary>
    /// Returns the exception's text for reports, without quotes and backslashes. The event stream removes all backslashes, so an escaped
    /// quote would end the text too early.
    /// </summary>
    public static string ToReport(this Exception failure) =>
        $"{failure.GetType().Name}: {failure.Message.Replace('"', '\'').Replace('\\', '/')}";
}
