using System.Net.Http;

namespace Brumedo.Http;

/// <summary>A response whose body may not have arrived completely.</summary>
internal sealed class MessageHandlerContentResponse(
    HttpResponseMessage message, HttpRequest request, IReadOnlyDictionary<string, IReadOnlyCollection<string>> headers)
    : HttpContentResponse((int)message.StatusCode, request, headers)
{
    public override bool HasContent => true;

    protected override Task<Stream> GetContentStreamInternalAsync() => message.Content.ReadAsStreamAsync();
    protected override Task<string> ReadContentAsStringInternalAsync() => message.Content.ReadAsStringAsync();
    protected override Task<byte[]> ReadContentAsBytesInternalAsync() => message.Content.ReadAsByteArrayAsync();
    protected override void Dispose(bool disposing) => message.Dispose();
}
