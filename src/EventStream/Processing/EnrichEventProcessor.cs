/*
 * Hands each event to EventsConfiguration.Enrich with its catalogue entry and the ambient context,
 * and passes on the result. It never stops an event.
 */
using Vantry;

namespace Jorn.Events.Processing;

/// <summary>Adds the catalogue's fields to events.</summary>
public sealed class EnrichEventProcessor : QuietEventProcessor<Event>
{
    private readonly Logger log;
    private readonly IAmbientContext context;
    private readonly EventsConfiguration configuration;

    public EnrichEventProcessor(IAmbientContext context, EventsConfiguration configuration, ILoggerFactory loggerFactory)
    {
        ArgumentNullException.ThrowIfNull(context);
        ArgumentNullException.ThrowIfNull(configuration);
        this.context = context;
        this.configuration = configuration;
        log = loggerFactory.GetLogger(nameof(EnrichEventProcessor));
    }

    /// <summary>
    /// A name that the catalogue lacks doesn't throw here: Enrich gets the default value instead of
    /// a definition. The callback only logs a replaced value and has no say in the replacement.
    /// </summary>
    public override EventProcessorResult<Event> Process(Event sourceEvent) => Pass(EventsConfiguration.Enrich(sourceEvent,
        configuration.AllEvents.GetValueOrDefault(sourceEvent.Name), context, (key, before, value) => log.Warn(
            $"EnrichFromEvent Replacing '{key}': '{before}' to '{value}'. " +
            "It is suspicious to change the values of the fields set from the configuration or ambient context!")));
}
