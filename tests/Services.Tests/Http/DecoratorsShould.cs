using Brumedo.Http;
using Jorn.Api;
using Microsoft.Extensions.Time.Testing;
using static Kestrane.Services.Tests.FakeHttpService;

namespace Kestrane.Services.Tests;

public class DecoratorsShould
{
    private static readonly HttpRequest anyRequest = new(HttpMethod.Get, "http://here/");

    [Theory]
    [InlineData(new[] { 503, 503, 503, 200 }, 4, 200, 3500)]
    [InlineData(new[] { 500 }, 4, 500, 3500)]
    [InlineData(new[] { 499, 200 }, 1, 499, 0)]
    [InlineData(new[] { 600, 200 }, 1, 600, 0)]
    public async Task TryAgainAfterFaultsOfTheServer(int[] statuses, int calls, int last, int milliseconds)
    {
        FakeTimeProvider clock = FakeClock.Start();
        DateTimeOffset start = clock.GetUtcNow();
        FakeHttpService inner = new([.. statuses.Select(status => Status(status))]);
        using Brumedo.Http.Decorators.RetryHttpServiceDecorator service = new(inner, new ServerErrorsRetryPolicy());

        Task<HttpResponseWithStringContent> call = service.GetStringResponseAsync(anyRequest);
        await clock.RunUntil(call);

        Assert.Equal((last, calls), ((await call).StatusCode, inner.Calls));
        Assert.InRange((clock.GetUtcNow() - start).TotalMilliseconds, milliseconds, milliseconds + 300);
    }

    [Fact]
    public async Task GiveUpWithTheLastFailure()
    {
        FakeTimeProvider clock = FakeClock.Start();
        NoResponseException[] failures = [.. Enumerable.Range(0, 5).Select(number => new NoResponseException($"{number}"))];
        FakeHttpService inner = new([.. failures.Select(Failure)]);
        using Brumedo.Http.Decorators.RetryHttpServiceDecorator service = new(inner, new NoResponseRetryPolicy());

        Task call = service.GetStringResponseAsync(anyRequest);
        await clock.RunUntil(call);

        Assert.Same(failures[3], await Assert.ThrowsAsync<NoResponseException>(() => call));
        service.Dispose();
        service.Dispose();
        Assert.Equal(1, inner.Disposals);
        await Assert.ThrowsAsync<ObjectDisposedException>(() => service.GetStringResponseAsync(anyRequest));
    }

    [Fact]
    public async Task LeaveAnswersToTheCallerOfTheApiDecorator()
    {
        FakeTimeProvider clock = FakeClock.Start();
        HttpResponse fault = new(503, anyRequest, null);
        FakeHttpService inner = new(Failure(new NoResponseException("")), Failure(new ApiResponseException(fault)), Status(503), Status(200));
        using Jorn.Api.Http.RetryHttpServiceDecorator service = new(inner, new Jorn.Api.Http.ProgressiveDelayRetryPolicy());

        Task<HttpResponseWithStringContent> call = service.GetStringResponseAsync(anyRequest);
        await clock.RunUntil(call);

        Assert.Equal(503, (await call).StatusCode);
    }

    [Fact]
    public async Task LimitTheNumberOfOpenRequests()
    {
        List<TaskCompletionSource> running = [];
        using SlowService inner = new(running);
        using ThrottlingDecorator service = new(inner, 2);

        Task[] calls = [.. Enumerable.Range(0, 3).Select(_ => service.GetStringResponseAsync(anyRequest))];
        Assert.Equal(2, running.Count);
        running[0].SetResult();
        await calls[0];
        while (running.Count < 3)
            await Task.Yield();
        running.ForEach(call => call.TrySetResult());
        await Task.WhenAll(calls);
    }

    /// <summary>The decorators must have their fixed order, whatever the order of the calls on the builder.</summary>
    [Fact]
    public async Task HaveAFixedOrder()
    {
        List<string> passed = [];
        FakeHttpService transport = new(Status(500));
        using IHttpService service = new Builder(transport)
            .Decorate(inner => new Passing(inner, "first 0", passed), 0)
            .RetryOn500(new ServerErrorsRetryPolicy(1, 0))
            .Decorate(inner => new Passing(inner, "second 0", passed), 0)
            .Decorate(inner => new Passing(inner, "each attempt", passed), -81)
            .Build();

        await service.GetStringResponseAsync(anyRequest);

        Assert.Equal(["second 0", "first 0", "each attempt", "each attempt"], passed);
    }

    private sealed class Builder(IHttpService transport) : HttpServiceBuilder
    {
        protected override IHttpService BuildInternal(BuildConfiguration configuration) => transport;
    }

    private sealed class Passing(IHttpService inner, string name, List<string> passed) : HttpServiceDecorator(inner)
    {
        protected override Task<T> Send<T>(HttpRequest request, Func<Task<T>> send, CancellationToken cancellation)
        {
            passed.Add(name);
            return send();
        }
    }

    private sealed class SlowService(List<TaskCompletionSource> running) : IHttpService
    {
        public async Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default)
        {
            TaskCompletionSource end = new();
            running.Add(end);
            await end.Task;
            return Status(200)();
        }

        public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default) =>
            throw new NotSupportedException();

        public void Dispose()
        {
        }
    }
}
