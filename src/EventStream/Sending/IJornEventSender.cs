namespace Jorn.Events.Sending;

/// <summary>Sends events. Errors are returned in the result, not thrown.</summary>
public interface IJornEventSender
{
    Task<JornEventSenderResult> SendAsync(IReadOnlyList<Event> events, Guid requestId, bool isAuthorized);
    Task<JornEventSenderResult> SendFileAsync(string jsonString, Guid requestId, bool isAuthorized);
}
