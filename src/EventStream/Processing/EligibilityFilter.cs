namespace Jorn.Events.Processing;

/// <summary>Stops all events while the stream is disabled, and events that this user isn't selected to send.</summary>
public sealed class EligibilityFilter(IAmbientContext? context, EventStreamSettings? settings, EventsConfiguration? configuration)
    : QuietEventProcessor<Event>
{
    public override EventProcessorResult<Event> Process(Event sourceEvent) =>
        new(!IsEligibleForBeingSent(sourceEvent), sourceEvent);

    private bool IsEligibleForBeingSent(Event e)
    {
        if (configuration is null || settings is null)
            return true;
        if (!settings.IsEnabled || !settings.IsSamplingEnabled)
            return settings.IsEnabled;

        EventDefinition definition = configuration.Get(e.Name);
        return context is null || definition.IsSentBy(context.UserSeed);
    }
}
