using Brumedo.Http;
using Brumedo.Loyalty.Notifications.Dto;
using Jorn.Api;
using Jorn.Serialization;

namespace Brumedo.Loyalty.Notifications;

internal interface INotificationsApi
{
    Task<GetNotificationsResponse> GetNotificationsAsync(string studioCode, CancellationToken cancellation);
    Task<GetNotificationsCountResponse> GetNotificationsCountAsync(string studioCode, CancellationToken cancellation);
}

internal sealed class NotificationsApiService(string serviceUrl, IHttpService httpService, IDtoFormatter dtoFormatter)
    : ApiServiceBase(serviceUrl, httpService, dtoFormatter), INotificationsApi
{
    public const string NotificationsEndpoint = "/studio/{0}/public/notifications-api/v1/notifications";

    public Task<GetNotificationsResponse> GetNotificationsAsync(string studioCode, CancellationToken cancellation) =>
        Get<GetNotificationsResponse>(studioCode, "/unread", cancellation);
    public Task<GetNotificationsCountResponse> GetNotificationsCountAsync(string studioCode, CancellationToken cancellation) =>
        Get<GetNotificationsCountResponse>(studioCode, "/unread-count", cancellation);

    private async Task<T> Get<T>(string studioCode, string what, CancellationToken cancellation)
    {
        HttpRequest request = new(HttpMethod.Get, CompleteUrl(string.Format(null, NotificationsEndpoint, studioCode) + what));
        return ParseStringResponse<T>(await HttpService.GetStringResponseAsync(request, cancellation).ConfigureAwait(false));
    }
}
