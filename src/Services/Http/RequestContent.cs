using System.Security.Cryptography;

namespace Brumedo.Http;

public class RequestContent
{
    public RequestContent(byte[] content, string mediaType, string? charset)
    {
        ArgumentNullException.ThrowIfNull(content);
        Content = content;
        MediaType = mediaType;
        Charset = charset;
    }

    public byte[] Content { get; }
    public string MediaType { get; }
    public string? Charset { get; }

    /// <summary>Whether the request has a header with the content's MD5 hash.</summary>
    public bool UseContentMd5Header { get; set; }
}

public static class RequestContentExtensions
{
    // The header requires MD5. It detects damaged content, but not manipulated content.
    public static byte[] ComputeContentMd5HashInBytes(this RequestContent content) => MD5.HashData(content.Content);

    public static string ComputeContentMd5HashInBase64String(this RequestContent content) =>
        Convert.ToBase64String(content.ComputeContentMd5HashInBytes());
}
