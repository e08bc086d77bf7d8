using System.Runtime.Serialization;

namespace Brumedo.Http;

/// <summary>There was no answer, or none that can be used.</summary>
public class NoResponseException(string message, Exception? innerException = null) : Exception(message, innerException);

public class ResponseContentReadException(HttpResponse response, string message, Exception innerException)
    : Exception(message, innerException)
{
    /// <summary>Its request may hold secrets, which no report of the failure needs.</summary>
    [IgnoreDataMember]
    public HttpResponse Response { get; } = response;
}
