using Brumedo.Http.Extensions;

namespace Brumedo.Http;

/// <summary>A response whose body has arrived completely.</summary>
internal sealed class UwrHttpContentResponse(
    int statusCode, byte[]? bytesContent, HttpRequest request, IReadOnlyDictionary<string, IReadOnlyCollection<string>>? headers)
    : HttpContentResponse(statusCode, request, headers)
{
    public override bool HasContent => bytesContent is not null;

    protected override Task<Stream> GetContentStreamInternalAsync() => Task.FromResult<Stream>(new MemoryStream(bytesContent!));
    protected override Task<string> ReadContentAsStringInternalAsync() =>
        Task.FromResult(this.ResolveEncoding().GetString(bytesContent!));
    protected override Task<byte[]> ReadContentAsBytesInternalAsync() => Task.FromResult(bytesContent!);
    protected override void Dispose(bool disposing) { }
}
