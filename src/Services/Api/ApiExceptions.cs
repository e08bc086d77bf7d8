using System.Globalization;
using System.Net;
using System.Runtime.Serialization;
using Brumedo.Http;

namespace Jorn.Api;

/// <summary>The server's response has a status that isn't accepted.</summary>
public class ApiResponseException(HttpResponse response, string message) : Exception(message)
{
    public ApiResponseException(HttpResponse response) : this(response, GetResponseMessage(response))
    {
    }

    /// <summary>The response includes its request, which may contain secrets. Reports of the exception leave it out.</summary>
    [IgnoreDataMember]
    public HttpResponse Response { get; } = response;

    private static string GetResponseMessage(HttpResponse response) => response.StatusCode switch
    {
        401 => "Unauthorized",
        403 => "Forbidden",
        404 => "Not Found",
        500 => "Internal server error",
        int status => ((HttpStatusCode)status).ToString()
    };
}

/// <summary>An <see cref="ApiResponseException"/> with the details from the response.</summary>
public class ApiResponseException<TDetails>(HttpResponse response, TDetails details, string message, bool isDeserializationSucceeded)
    : ApiResponseException(response, message)
{
    public ApiResponseException(HttpResponse response, TDetails details, bool isDeserializationSucceeded)
        : this(response, details, GetDefaultMessage(response, isDeserializationSucceeded), isDeserializationSucceeded)
    {
    }

    public TDetails Details { get; } = details;
    public bool IsDeserializationSucceeded { get; } = isDeserializationSucceeded;
    public int StatusCode => Response.StatusCode;

    private static string GetDefaultMessage(HttpResponse response, bool isDeserializationSucceeded)
    {
        string status = response.StatusCode.ToString(CultureInfo.InvariantCulture);
        string message = response is HttpResponseWithStringContent { Content.Length: > 0 } text
            ? $"Error response '{text.Content}' and http status '{status}'"
            : $"Error response http status '{status}'";
        return isDeserializationSucceeded ? message : message + " (failed to deserialize error details)";
    }
}

public static class ApiExceptionFactory
{
    public static ApiResponseException<TDetails> Create<TDetails>(
        HttpResponse response, TDetails details, bool isDeserializationSucceeded) =>
        new(response, details, isDeserializationSucceeded);
}

/// <summary>The server has accepted the call, but its response can't be read.</summary>
public class InvalidApiResponseException(HttpResponse response, string? message = null, Exception? innerException = null)
    : Exception(message, innerException)
{
    /// <summary>The response includes its request, which may contain secrets. Reports of the exception leave it out.</summary>
    [IgnoreDataMember]
    public HttpResponse Response { get; } = response;
}

public class NoApiResponseException(string? message = null, Exception? innerException = null)
    : Exception(message, innerException);
