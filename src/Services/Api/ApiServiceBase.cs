using Brumedo.Http;
using Jorn.Serialization;

namespace Jorn.Api;

/// <summary>A client of a REST service. Only status 200 is a success.</summary>
public abstract class ApiServiceBase
{
    protected ApiServiceBase(string serviceUrl, IHttpService httpService, IDtoFormatter dtoFormatter)
    {
        if (string.IsNullOrWhiteSpace(serviceUrl))
            throw new ArgumentException("Service url cannot be empty.", nameof(serviceUrl));

        ServiceUrl = serviceUrl.TrimEnd('/');
        ArgumentNullException.ThrowIfNull(httpService);
        ArgumentNullException.ThrowIfNull(dtoFormatter);
        HttpService = httpService;
        DtoFormatter = dtoFormatter;
    }

    protected string ServiceUrl { get; }
    protected IHttpService HttpService { get; }
    protected IDtoFormatter DtoFormatter { get; }

    protected string CompleteUrl(string path) => $"{ServiceUrl}/{path.TrimStart('/')}";

    protected virtual T ParseStringResponse<T>(HttpResponseWithStringContent response)
    {
        if (response.StatusCode != 200)
            throw new ApiResponseException(response);

        try
        {
            return DtoFormatter.Deserialize<T>(response.Content) ??
                throw new DtoFormatterException("There is no record in the answer.");
        }
        catch (Exception error)
        {
            throw new InvalidApiResponseException(response, "Failed to parse result.", error);
        }
    }
}
