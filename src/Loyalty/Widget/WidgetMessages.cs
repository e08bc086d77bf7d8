namespace Brumedo.Loyalty.Widget;

/// <summary>
/// The page says that it listens, gets the login, says that it can be seen, and at last that it wants to be closed.
/// </summary>
internal static class WidgetMessages
{
    public const string WidgetReady = "WIDGET_READY";
    public const string WidgetLoginMetadata = "LOYALTY_LOGIN_METADATA";
    public const string WidgetLoaded = "WIDGET_LOADED";
    public const string WidgetClosed = "WIDGET_CLOSE";
}
