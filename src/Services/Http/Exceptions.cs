using System.Runtime.Serialization;

namespace Brumedo.Http;

/// <summary>There was no response, or no usable one.</summary>
public class NoResponseException(string message, Exception? innerException = null) : Exception(message, innerException);

public class ResponseContentReadException(HttpResponse response, string message, Exception innerException)
    : Exception(message, innerException)
{
    /// <summary>The response's request may hold secrets, which reports of the failure don't need.</summary>
    [IgnoreDataMember]
    public HttpResponse Response { get; } = response;
}
