namespace Jorn.Events.Sending;

/// <param name="ContentEncoding">The compression of the content; null without any.</param>
public sealed record HttpContentDto(byte[] Content, string ContentType, string? ContentEncoding);

/// <summary>Creates the body of an upload, for example a compressed one.</summary>
public interface IHttpBinaryContentCreator
{
    HttpContentDto CreateContent(byte[] data);
}

public sealed class OctetStreamBinaryContentCreator : IHttpBinaryContentCreator
{
    public const string OctetStream = "application/octet-stream";

    public HttpContentDto CreateContent(byte[] data) =>
        data is { Length: > 0 } ? new HttpContentDto(data, OctetStream, null) : throw new ArgumentException("data");
}
