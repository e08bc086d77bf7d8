using System.Globalization;
using System.Text;
using Brumedo.Http;
using Jorn.Api;
using Jorn.Api.Extensions;
using Jorn.Events.Storage;
using Jorn.Serialization;
using Jorn.Threading;

namespace Jorn.Events.Sending;

/// <summary>The API of the server that collects events.</summary>
public interface IEventStreamApi
{
    Task<SendResponseDto> SendAsync(
        IReadOnlyList<IDictionary<string, object?>> events, Guid requestId, CancellationToken cancellation = default);

    Task<SendResponseDto> SendFileAsync(byte[] body, Guid requestId, CancellationToken cancellation = default);
}

public abstract class EventStreamApiBase(string baseUrl, string apiPath, IHttpBinaryContentCreator contentCreator,
    IHttpService httpService, IDtoFormatter dtoFormatter, string requestIdHeaderName)
    : ApiServiceBase(baseUrl, httpService, dtoFormatter), IEventStreamApi
{
    public const string ContentEncodingHeaderName = "Content-Encoding";
    public const string ClientTimestampHeaderName = "Client-Timestamp";

    public Task<SendResponseDto> SendAsync(
        IReadOnlyList<IDictionary<string, object?>> events, Guid requestId, CancellationToken cancellation = default)
    {
        if (events is null)
            throw new ArgumentNullException(nameof(events), "Missing required parameter events when calling SendAsync");

        string lines = string.Join('\n', events.Select(DtoFormatter.ToLine));
        return SendFileAsync(Encoding.UTF8.GetBytes(lines), requestId, cancellation);
    }

    public async Task<SendResponseDto> SendFileAsync(byte[] body, Guid requestId, CancellationToken cancellation = default)
    {
        if (body is null)
            throw new ArgumentNullException(nameof(body), "Missing required parameter body when calling SendFileAsync");

        HttpContentDto content = contentCreator.CreateContent(body);
        HttpRequest request = new HttpRequest(HttpMethod.Post, CompleteUrl(apiPath + "/file"))
            .WithContent(new RequestContent(content.Content, content.ContentType, "utf-8"));
        if (!string.IsNullOrEmpty(content.ContentEncoding))
            request.AddHeader(ContentEncodingHeaderName, content.ContentEncoding);
        request.AddHeader(requestIdHeaderName, requestId.ToString());
        request.AddHeader(ClientTimestampHeaderName,
            PlatformTime.Provider.GetUtcNow().ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture));

        return ParseStringResponse<SendResponseDto>(await HttpService.GetStringResponseAsync(request, cancellation)
            .WrapWithApiExceptionsAsync(request.Url).ConfigureAwait(false));
    }
}

/// <summary>The API for the events of the current user.</summary>
public sealed class AuthenticatedEventStreamApi(string baseUrl, IHttpBinaryContentCreator contentCreator, IHttpService httpService,
    IDtoFormatter dtoFormatter, string requestIdHeaderName, string apiPath)
    : EventStreamApiBase(baseUrl, apiPath, contentCreator, httpService, dtoFormatter, requestIdHeaderName);

/// <summary>The API for events without a user.</summary>
public sealed class NonAuthenticatedEventStreamApi(string baseUrl, IHttpBinaryContentCreator contentCreator, IHttpService httpService,
    IDtoFormatter dtoFormatter, string requestIdHeaderName, string apiPath)
    : EventStreamApiBase(baseUrl, apiPath, contentCreator, httpService, dtoFormatter, requestIdHeaderName);
