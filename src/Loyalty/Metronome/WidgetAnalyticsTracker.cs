using Jorn.Metronome;

namespace Brumedo.Loyalty.Metronome;

/// <summary>Reports the steps of each launch of the program's page.</summary>
internal sealed class WidgetAnalyticsTracker(IMetronome metronome, string widgetUrl)
{
    /// <summary>The id of the latest launch.</summary>
    public string? CorrelationId { get; private set; }

    public void WidgetOpenStarted()
    {
        CorrelationId = Guid.NewGuid().ToString();
        metronome.Publish(LoyaltyWidgetEvents.WidgetLaunchStarted(widgetUrl, CorrelationId));
    }

    public void WidgetReady() => metronome.Publish(LoyaltyWidgetEvents.WidgetReady(widgetUrl, CorrelationId));
    public void WidgetMetadataSent() => metronome.Publish(LoyaltyWidgetEvents.WidgetMetadataSent(widgetUrl, CorrelationId));
    public void WidgetOpened() => metronome.Publish(LoyaltyWidgetEvents.WidgetOpened(widgetUrl, CorrelationId));
    public void WidgetClosed() => metronome.Publish(LoyaltyWidgetEvents.WidgetClosed(widgetUrl, CorrelationId));
    public void WidgetShowFailed(string errorMessage) =>
        metronome.Publish(LoyaltyWidgetEvents.WidgetShowFailed(widgetUrl, CorrelationId, errorMessage));
}
