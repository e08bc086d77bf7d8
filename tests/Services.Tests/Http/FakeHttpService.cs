using Brumedo.Http;

namespace Kestrane.Services.Tests;

/// <summary>Answers the calls with the given answers in turn. The last answer is repeated.</summary>
internal sealed class FakeHttpService(params Func<HttpResponseWithStringContent>[] answers) : IHttpService
{
    public int Calls { get; private set; }
    public int Disposals { get; private set; }

    public static Func<HttpResponseWithStringContent> Status(int status, string content = "") =>
        () => new HttpResponseWithStringContent(status, null, null, content);

    public static Func<HttpResponseWithStringContent> Failure(Exception failure) => () => throw failure;

    public Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default) =>
        Task.FromResult(answers[Math.Min(Calls++, answers.Length - 1)]());

    public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default) =>
        throw new NotSupportedException();

    public void Dispose() => Disposals++;
}
