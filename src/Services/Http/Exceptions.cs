using System.Runtime.Serialization;

namespace Brumedo.Http;

/// <summary>There was no response, or an incomplete one.</summary>
public class NoResponseException(string message, Exception? innerException = null) : Exception(message, innerException);

public class ResponseContentReadException(HttpResponse response, string message, Exception innerException)
    : Exception(message, innerException)
{
    /// <summary>The response includes its request, which may contain secrets. Reports of the exception leave it out.</summary>
    [IgnoreDataMember]
    public HttpResponse Response { get; } = response;
}
