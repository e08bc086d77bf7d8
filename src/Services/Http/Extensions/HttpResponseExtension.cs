using System.Net.Mime;
using System.Text;

namespace Brumedo.Http.Extensions;

public static class HttpResponseExtension
{
    /// <summary>Returns the encoding of the body: the first valid charset of the response's headers, otherwise UTF-8.</summary>
    public static Encoding ResolveEncoding(this HttpResponse response)
    {
        response.TryGetHeader(Headers.ContentType, out IReadOnlyCollection<string>? types);
        return types?.Select(Find).FirstOrDefault(encoding => encoding is not null) ?? Encoding.UTF8;
    }

    private static Encoding? Find(string contentType)
    {
        try
        {
            return new ContentType(contentType).CharSet is { } charset ? Encoding.GetEncoding(charset) : null;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or NotSupportedException)
        {
            return null;
        }
    }
}
