namespace Brumedo.Loyalty.Widget;

/// <summary>
/// The messages of the program's page, in their order: the page is ready, the game sends the login, the page is visible, and the page wants
/// to be closed.
/// </summary>
internal static class WidgetMessages
{
    public const string WidgetReady = "WIDGET_READY";
    public const string WidgetLoginMetadata = "LOYALTY_LOGIN_METADATA";
    public const string WidgetLoaded = "WIDGET_LOADED";
    public const string WidgetClosed = "WIDGET_CLOSE";
}
