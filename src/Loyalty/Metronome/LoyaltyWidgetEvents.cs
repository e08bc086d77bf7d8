#pragma warning disable IDE1006 // Named as they are sent.
namespace Brumedo.Loyalty.Metronome;

using Types = LoyaltyMetronomeEventTypes;

/// <summary>Creates the reports of how the program's page opens and closes.</summary>
internal static class LoyaltyWidgetEvents
{
    public static LoyaltyWidgetEvent WidgetLaunchStarted(string url, string? id) => new(Types.WidgetLaunchStarted, url, id);
    public static LoyaltyWidgetEvent WidgetReady(string url, string? id) => new(Types.WidgetReady, url, id);
    public static LoyaltyWidgetEvent WidgetMetadataSent(string url, string? id) => new(Types.WidgetMetadataSent, url, id);
    public static LoyaltyWidgetEvent WidgetOpened(string url, string? id) => new(Types.WidgetOpened, url, id);
    public static LoyaltyWidgetEvent WidgetClosed(string url, string? id) => new(Types.WidgetClosed, url, id);
    public static LoyaltyWidgetEvent WidgetShowFailed(string url, string? id, string error) =>
        new LoyaltyWidgetErrorEvent(Types.WidgetShowFailed, url, id, error);
}

/// <param name="widgetCorrelationId">The id of the launch, which all its reports have.</param>
internal class LoyaltyWidgetEvent(string eventType, string widgetUrl, string? widgetCorrelationId) : LoyaltyMetronomeEvent
{
    public readonly string widget_url = widgetUrl;
    public readonly string? widget_correlation_id = widgetCorrelationId;

    public override string event_type { get; } = eventType;
}

internal sealed class LoyaltyWidgetErrorEvent(string eventType, string widgetUrl, string? widgetCorrelationId, string errorMessage)
    : LoyaltyWidgetEvent(eventType, widgetUrl, widgetCorrelationId)
{
    public readonly string error_message = errorMessage;
}
