using System.Text;

namespace Jorn.Events.Sending;

public sealed class HttpEventSender(IEventStreamApi authApi, IEventStreamApi nonAuthApi) : IJornEventSender
{
    public async Task<JornEventSenderResult> SendAsync(IReadOnlyList<Event> events, Guid requestId, bool isAuthorized)
    {
        ArgumentNullException.ThrowIfNull(events);
        if (events.Count == 0)
            throw new ArgumentException("Events cannot be an empty collection.", nameof(events));

        return await Send(isAuthorized, api => api.SendAsync([.. events.Select(e => e.Fields)], requestId)).ConfigureAwait(false);
    }

    public async Task<JornEventSenderResult> SendFileAsync(string stringData, Guid requestId, bool isAuthorized)
    {
        if (string.IsNullOrWhiteSpace(stringData))
            throw new ArgumentNullException(nameof(stringData));

        return await Send(isAuthorized, api => api.SendFileAsync(Encoding.UTF8.GetBytes(stringData), requestId)).ConfigureAwait(false);
    }

    private async Task<JornEventSenderResult> Send(bool isAuthorized, Func<IEventStreamApi, Task<SendResponseDto>> send)
    {
        try
        {
            return new JornEventSenderResult(true, await send(isAuthorized ? authApi : nonAuthApi).ConfigureAwait(false), null);
        }
        catch (Exception failure)
        {
            return new JornEventSenderResult(false, null, failure);
        }
    }
}
