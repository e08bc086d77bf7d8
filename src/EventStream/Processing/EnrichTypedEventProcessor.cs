/*
 * Fills fields that the sender left empty from the shared context and passes on the same instance.
 * Values that the sender set are kept.
 */
namespace Jorn.Events.Processing;

/// <summary>Fills in the empty common fields of typed events.</summary>
public sealed class EnrichTypedEventProcessor(IEnrichmentContext context) : QuietEventProcessor<ITypedEvent>
{
    public override EventProcessorResult<ITypedEvent> Process(ITypedEvent sourceEvent)
    {
        sourceEvent.device_name = Fill(sourceEvent.device_name, context.DeviceName);
        // Tested before the context is read, because each read of EventId runs the provider and
        // makes a new id.
        if (string.IsNullOrWhiteSpace(sourceEvent.event_id))
            sourceEvent.event_id = context.EventId;
        sourceEvent.game_client_name = Fill(sourceEvent.game_client_name, context.GameClientName);
        sourceEvent.game_client_version = Fill(sourceEvent.game_client_version, context.GameClientVersion);
        sourceEvent.os_name = Fill(sourceEvent.os_name, context.OsName);
        sourceEvent.os_version = Fill(sourceEvent.os_version, context.OsVersion);
        // Zero counts as not set.
        if (sourceEvent.timestamp_client == 0)
            sourceEvent.timestamp_client = context.Timestamp;
        return Pass(sourceEvent);
    }

    /// <summary>
    /// Blank text counts as empty; the result is null if the fallback is null.
    /// </summary>
    private static string? Fill(string? value, string? fallback) => string.IsNullOrWhiteSpace(value) ? fallback : value;
}
