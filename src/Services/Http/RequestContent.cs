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

    /// <summary>Sends a digest of the content along.</summary>
    public bool UseContentMd5Header { get; set; }
}

public static class RequestContentExtensions
{
    // The header asks for this digest; it protects against accidents, not against people.
    public static byte[] ComputeContentMd5HashInBytes(this RequestContent content) => MD5.HashData(content.Content);

    public static string ComputeContentMd5HashInBase64String(this RequestContent content) =>
        Convert.ToBase64String(content.ComputeContentMd5HashInBytes());
}
