namespace Brumedo.Loyalty;

/// <summary>The operations that can fail, and their error messages.</summary>
public static class LoyaltyOperations
{
    public const string NotInitializedCall = "NOT_INITIALIZED_CLIENT_CALL";
    public const string NotInitializedCallErrorMessage = "Loyalty is not initialized, Call InitializeAsync() first";

    public const string NetworkAuth = "NETWORK_AUTH_CALL";
    public const string NetworkAuthErrorMessage = "Error occured during network auth call";

    public const string IdentityUpgradeCheck = "IDENTITY_UPGRADE_CHECK";
    public const string IdentityUpgradeCheckErrorMessage = "User identity is not upgraded";

    public const string HandoffConfirmCheck = "HANDOFF_CONFIRM_CHECK";
    public const string DeepLinkHandlerSelection = "DEEP_LINK_HANDLER_SELECTION";
    public const string ConfigurationVerification = "CONFIGURATION_VERIFICATION";

    public const string ShowWidget = "SHOW_WIDGET";
    public const string ShowWidgetErrorMessage = "Show widget action failed";

    public const string StatusRefresh = "STATUS_REFRESH";
    public const string StatusRefreshErrorMessage = "Error occured during status refresh call";

    public const string WidgetOpen = "WIDGET_OPEN";
    public const string WidgetOpenTimeoutMessage =
        "Loyalty client didn't receive ready event from the web widget in a reasonable time";

    public const string MetronomeInit = "METRONOME_INIT";
    public const string MetronomeInitErrorMessage = "Metronome init failed";

    public static string HandoffConfirmCheckErrorMessage(string handoffId) => $"Handoff with id {handoffId} was not confirmed";
    public static string DeepLinkHandlerSelectionErrorMessage(Uri uri) => $"No handler found for deeplink:{uri.OriginalString}";
    public static string ConfigurationVerificationErrorMessage(string missingConfig) => $"Missing value for: {missingConfig}";
}
