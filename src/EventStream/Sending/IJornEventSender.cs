namespace Jorn.Events.Sending;

/// <summary>Sends events. What goes wrong on the way is a result, not an exception.</summary>
public interface IJornEventSender
{
    Task<JornEventSenderResult> SendAsync(IReadOnlyList<Event> events, Guid requestId, bool isAuthorized);
    Task<JornEventSenderResult> SendFileAsync(string jsonString, Guid requestId, bool isAuthorized);
}
