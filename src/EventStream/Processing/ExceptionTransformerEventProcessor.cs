/*
 * Replaces an exception in the event's fields with a dictionary of its members once its serialized
 * text exceeds a limit. The stack traces of the exception and its inner ones share one budget,
 * spent from the outermost inwards. Other members keep their length.
 */
using Jorn.Serialization;

namespace Jorn.Events.Processing;

/// <summary>Shortens the stack traces of an exception that would make its event too long.</summary>
public sealed class ExceptionTransformerEventProcessor(
    IDtoFormatter dtoFormatter, string exceptionFieldName, int exceptionLimitLength, int maxSumShortenedStackTraceLength)
    : QuietEventProcessor<Event>
{
    public const string StackTraceFieldName = "StackTrace";
    public const string InnerExceptionFieldName = "InnerException";

    public override EventProcessorResult<Event> Process(Event sourceEvent)
    {
        // A missing field, a value that isn't an exception, or a text of exactly the limit is left
        // alone.
        if (sourceEvent.Fields.TryGetValue(exceptionFieldName, out object? value) && value is Exception exception &&
            dtoFormatter.Serialize(exception) is var text && text.Length > exceptionLimitLength)
            sourceEvent.Fields[exceptionFieldName] = ShortenException(exception, text, 0);
        return Pass(sourceEvent);
    }

    /// <param name="used">The number of characters that the stack traces of the outer exceptions take.</param>
    private Dictionary<string, object?> ShortenException(Exception exception, string text, int used)
    {
        var members = dtoFormatter.Deserialize<Dictionary<string, object?>>(text);
        if (members.ContainsKey(StackTraceFieldName))
        {
            // With a budget of 1000 and an outer trace of 700 characters, the inner trace may take
            // 300. Once the budget is spent, deeper traces become empty.
            string? trace = used < maxSumShortenedStackTraceLength
                ? FormattersCommon.TruncateString(exception.StackTrace, maxSumShortenedStackTraceLength - used)
                : "";
            used += trace?.Length ?? 0;
            members[StackTraceFieldName] = trace;
        }

        if (exception.InnerException is { } inner)
            members[InnerExceptionFieldName] = ShortenException(inner, dtoFormatter.Serialize(inner), used);
        return members;
    }
}
