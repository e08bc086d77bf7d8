/*
 * Checks how BatchSender empties the event storage: in which order, how far in one run, and when
 * FlushAsync may say that it is done. Fill stores batches with or without a user, and FakeSender
 * writes one digit per attempt, so a string such as "11100" shows a whole run. Its Failure and
 * OnItsWay let a test refuse a batch, or act while one is being sent.
 */
using Jorn.Api;
using Jorn.Events;
using Jorn.Events.Observer;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Kestrane.EventHost;
using HttpResponse = Brumedo.Http.HttpResponse;

namespace Kestrane.Services.Tests;

public sealed class BatchSenderShould
{
    private const string USER = "user";

    private readonly InMemoryUserEventStorage storage = new(0, 5, new JsonFormatter(), () => new LoggerFactory(),
        () => new EventStorageObserver(), () => new NullInternalEventStateTracker());

    private readonly FakeSender sender = new();

    /// <summary>
    /// One run sends at most 16 batches of each kind. Of 20 for the user 16 go out, and of 1 and 20
    /// it is 1 and 16; both runs leave batches behind and return false.
    /// </summary>
    [Theory]
    [InlineData(3, 2, "11100", true)]
    [InlineData(20, 0, "1111111111111111", false)]
    [InlineData(1, 20, "10000000000000000", false)]
    public async Task SendTheUsersBatchesBeforeThoseWithoutAUser(int ofUser, int ofNobody, string sent, bool isDone)
    {
        await Fill(USER, ofUser);
        await Fill(UserIdNullConst.NullUserId, ofNobody);
        Assert.Equal(isDone, await NewSender().FlushAsync());
        Assert.Equal(sent, sender.Sent);
    }

    [Fact]
    public async Task StopAtTheFirstFailure()
    {
        await Fill(USER, 2);
        await Fill(UserIdNullConst.NullUserId, 1);
        sender.Failure = new ApiResponseException(new HttpResponse(500, null, null));
        Assert.False(await NewSender().FlushAsync());
        // Neither the user's second batch nor the one without a user is tried after the failure.
        Assert.Equal("1", sender.Sent);
    }

    [Fact]
    public async Task DropABatchThatTheServerRefusesTooOften()
    {
        await Fill(USER, 2);
        sender.Failure = new ApiResponseException(new HttpResponse(400, null, null));
        // Status 400 counts as a refusal, and three of them are tolerated. Each flush stops after
        // one failed attempt, so the fourth flush brings the fourth refusal and drops the batch.
        BatchSender batches = NewSender(new BrokenBatchHandler(true, [400], 3));
        List<string> reasons = [];
        batches.BrokenBatch += (_, reason) => reasons.Add(reason);
        for (int i = 0; i < 4; i++)
            await batches.FlushAsync();
        Assert.StartsWith("4 times", Assert.Single(reasons));
        sender.Failure = null;
        Assert.True(await batches.FlushAsync());
        // Four attempts for the dropped batch, then one for the second, which was kept.
        Assert.Equal("11111", sender.Sent);
    }

    [Fact]
    public async Task RunOnlyOnceAtATime()
    {
        await Fill(USER, 1);
        TaskCompletionSource answer = new();
        // Holds the first batch on its way until the test sets the result, so the second flush
        // surely meets a run in progress.
        sender.OnItsWay = () => answer.Task;
        BatchSender batches = NewSender();
        Task<bool> first = batches.FlushAsync();
        Task run = batches.SendingTask;
        Task<bool> second = batches.FlushAsync();
        // The second call joins the current run instead of starting another, and the batch is sent
        // once.
        Assert.Same(run, batches.SendingTask);
        answer.SetResult();
        Assert.True(await first && await second);
        Assert.Equal("1", sender.Sent);
        batches.Dispose();
        Assert.False(await batches.FlushAsync());
    }

    [Theory]
    [InlineData(USER, "11")]
    [InlineData(UserIdNullConst.NullUserId, "00")]
    public async Task NotBeDoneWhenMoreWasStoredMeanwhile(string userId, string sent)
    {
        await Fill(userId, 1);
        // Stores another batch during each send. The run doesn't pick it up, but must return false
        // because of it.
        sender.OnItsWay = () => Fill(userId, 1);
        BatchSender batches = NewSender();
        Assert.False(await batches.FlushAsync());
        // Without this, the next send would store yet another batch and the flush could never
        // return true.
        sender.OnItsWay = null;
        Assert.True(await batches.FlushAsync());
        Assert.Equal(sent, sender.Sent);
    }

    [Fact]
    public async Task NotBeDoneForACallThatJoinsARunTooLate()
    {
        BatchSender batches = NewSender();
        Task<bool>? joined = null;
        // The event comes when the run is past the user's batches. The flush in the handler joins
        // that run, which can't send the new batch any more, so its result has to be false. The
        // ??= keeps a repeated event from storing again.
        batches.UnAuthorisedSendFinished += () => joined ??= StoreAndFlush();
        await batches.FlushAsync();
        Assert.False(await joined!);

        async Task<bool> StoreAndFlush()
        {
            await Fill(USER, 1);
            return await batches.FlushAsync();
        }
    }

    private async Task Fill(string userId, int batches)
    {
        // With the settings of this storage, each added event ends up as a batch of its own.
        for (int i = 0; i < batches; i++)
            await storage.AddAsync("abc", userId);
    }

    private BatchSender NewSender(IBrokenBatchHandler? brokenBatches = null) => new(storage, sender, new UserIdProvider(() => USER),
        new AuthorizedFlagProvider(() => true), new NullInternalEventStateTracker(), brokenBatches ?? new BrokenBatchHandler(false, [], 1),
        new LoggerFactory(), true);

    /// <summary>Records a 1 for each batch sent with the user's authorization and a 0 for each without.</summary>
    private sealed class FakeSender : IJornEventSender
    {
        public string Sent { get; private set; } = "";
        public Exception? Failure { get; set; }
        public Func<Task>? OnItsWay { get; set; }

        public async Task<JornEventSenderResult> SendFileAsync(string jsonString, Guid requestId, bool isAuthorized)
        {
            // Noted before the wait and whatever the outcome, so failed attempts count as well.
            Sent += isAuthorized ? "1" : "0";
            await (OnItsWay?.Invoke() ?? Task.CompletedTask);
            return new JornEventSenderResult(Failure is null, null, Failure);
        }

        /// <summary>
        /// Batches have to arrive as stored JSON through SendFileAsync; a call with single events
        /// fails the test.
        /// </summary>
        public Task<JornEventSenderResult> SendAsync(IReadOnlyList<Event> events, Guid requestId, bool isAuthorized) =>
            throw new NotSupportedException();
    }
}
