using Brumedo.Http;

namespace Jorn.Api.Extensions;

public static class HttpResponseExtension
{
    /// <summary>Adds the address to the exception for a missing response.</summary>
    public static async Task<T> WrapWithApiExceptionsAsync<T>(this Task<T> requestTask, string url)
    {
        try
        {
            return await requestTask.ConfigureAwait(false);
        }
        catch (NoResponseException error)
        {
            throw new NoApiResponseException($"Failed to get response. Url: {url}", error);
        }
    }
}
