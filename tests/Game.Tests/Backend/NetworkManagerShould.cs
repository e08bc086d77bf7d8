using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Backend;

public sealed class NetworkManagerShould : IDisposable
{
    private static readonly TolvikException unavailable = new("no answer", TolvikErrorCode.ServiceUnavailable);

    private readonly HeadlessGame game = new(typeof(Client).Assembly);
    private readonly NetworkManager network;
    private bool isServerThere = true;

    public NetworkManagerShould() =>
        network = new NetworkManager(game.Host.Clock.Provider, game.Host.Luck.For(nameof(NetworkManager)), () => Task.FromResult(isServerThere));

    public void Dispose()
    {
        network.Dispose();
        game.Dispose();
    }

    [Fact]
    public void TryFourTimesWithGrowingPauses()
    {
        var attempts = new List<double>();
        bool isLost = isServerThere = false;
        network.OnNetwrokConnectionUnreachable += () => isLost = true;
        Task<int> call = network.Run<int>(() =>
        {
            attempts.Add(game.Host.Clock.RealTime);
            return Task.FromException<int>(unavailable);
        });

        game.RunUntil(() => isLost, 31f);

        Assert.Equal(4, attempts.Count);
        Assert.InRange(attempts[1] - attempts[0], 1, 2.1);
        Assert.InRange(attempts[2] - attempts[1], 2, 4.1);
        Assert.InRange(attempts[3] - attempts[2], 4, 8.1);
        Assert.InRange(game.Host.Clock.RealTime - attempts[3], 8, 16.1);
        Assert.False(call.IsCompleted);
    }

    [Fact]
    public void SendTenCallsAtATimeAndKeepNoSlotWhileTheNetworkIsGone()
    {
        int running = 0, most = 0, waiting = 0;
        bool isWorking = isServerThere = false;
        network.OnNetwrokConnectionUnreachable += () => waiting++;

        async Task<int> Attempt()
        {
            most = Math.Max(most, ++running);
            await game.Host.Clock.Delay(0.5f);
            running--;
            return isWorking ? 1 : throw unavailable;
        }

        Task<int>[] calls = [.. Enumerable.Range(0, 25).Select(_ => network.Run(Attempt))];
        game.RunUntil(() => waiting == 25, 200f);
        Assert.Equal(10, most);
        Assert.Equal(0, running);

        isWorking = isServerThere = true;
        network.RetryConnections().Forget("Trying again");
        game.RunUntil(() => calls.All(call => call.IsCompletedSuccessfully), 5f);
        Assert.Equal(10, most);
    }

    /// <summary>The server may fail over a single call, or a proxy before it may. Logins wait, because nothing goes on without them.</summary>
    [Theory]
    [InlineData(TolvikErrorCode.Unanswered, false, 14)]
    [InlineData(TolvikErrorCode.ServiceUnavailable, false, 60)]
    [InlineData(TolvikErrorCode.Unanswered, true, null)]
    public void GiveUpACallOverWhichTheServerFailsThoughItIsThere(TolvikErrorCode error, bool isNeeded, int? seconds)
    {
        bool isLost = false;
        network.OnNetwrokConnectionUnreachable += () => isLost = true;
        Task<int> call = network.Run(() => Task.FromException<int>(new TolvikException("no", error)), isNeeded: isNeeded);
        game.Run(seconds + 1f ?? 31f);

        Assert.Equal(isNeeded, isLost);
        Assert.Equal(isNeeded ? null : TolvikErrorCode.Unanswered, (call.Exception?.InnerException as TolvikException)?.error);
    }

    /// <summary>
    /// The player hears of another device while the game still tries, or looks for the server. A lost connection would hide that, and have a purchase made
    /// later.
    /// </summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(40f)]
    public void EndWithTheLoginWithoutSpeakingOfALoss(float seconds)
    {
        bool isLost = false;
        var probe = new TaskCompletionSource<bool>();
        using var manager = new NetworkManager(game.Host.Clock.Provider, game.Host.Luck.For(nameof(NetworkManager)), () => probe.Task);
        manager.OnNetwrokConnectionUnreachable += () => isLost = true;
        Task<int> call = manager.Run(() => Task.FromException<int>(unavailable));
        game.Run(seconds);
        manager.MarkSessionRevoked();
        probe.SetResult(false);
        game.RunUntil(() => call.IsFaulted, 5f);
        Assert.False(isLost);
        Assert.Equal(TolvikErrorCode.AuthTokenInvalid, (call.Exception?.InnerException as TolvikException)?.error);
    }

    [Fact]
    public void ReportTheAttemptsOfACallThatHasAName()
    {
        List<string> told = [];
        void Remember(IReadOnlyDictionary<string, string> sent) => told.Add($"{sent["event"]} {sent["retry_attempt"]}");
        EventsManager.Instance.OnEvent += Remember;
        Task<int> call = network.Run(() => told.Count == 0 ? Task.FromException<int>(unavailable) : Task.FromResult(1), "buy");
        game.RunUntil(() => call.IsCompletedSuccessfully, 5f);
        Task refused = network.Run(() => Task.FromException<int>(new FormatException()), "sell");
        game.RunUntil(() => refused.IsFaulted, 5f);

        EventsManager.Instance.OnEvent -= Remember;
        Assert.Equal(["buy_failed_retryable_attempt 1", "buy_successful_retryable_attempt 2", "sell_failed_run 1"], told);
    }

    [Fact]
    public void ShowTheLossAgainWhenARetryFails()
    {
        int lost = 0;
        network.OnNetwrokConnectionUnreachable += () => lost++;
        isServerThere = false;

        network.RetryConnections().Forget("Trying again");
        game.RunFrame();

        Assert.Equal(1, lost);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TellTheCallerOfARefusalOnlyWhileTheServerCanBeReached(bool isThere)
    {
        isServerThere = isThere;
        var refusal = new TolvikException("not enough coins", TolvikErrorCode.FailedPrecondition);
        int attempts = 0;

        Task<int> call = network.Run<int>(() =>
        {
            attempts++;
            return Task.FromException<int>(refusal);
        });
        game.Run(1f);

        Assert.Equal(1, attempts);
        Assert.Equal(isThere, call.IsFaulted);
    }

    [Fact]
    public void EndEveryCallWhenTheLoginIsRevoked()
    {
        isServerThere = false;
        Task<int> waiting = network.Run<int>(() => Task.FromException<int>(unavailable));
        game.Run(31f);

        network.MarkSessionRevoked();
        game.RunFrame();
        int attempts = 0;
        Task<int> later = network.Run(() => Task.FromResult(++attempts));

        Assert.All([waiting, later], call =>
        {
            var failure = Assert.IsType<TolvikException>(call.Exception?.InnerException);
            Assert.Equal(TolvikErrorCode.AuthTokenInvalid, failure.error);
        });
        Assert.Equal(0, attempts);
    }

    [Fact]
    public void CancelWaitingCallsWhenItEnds()
    {
        Task<int> forNetwork = network.Run<int>(() => Task.FromException<int>(unavailable));
        game.Run(31f);
        Task<int> forNextAttempt = network.Run<int>(() => Task.FromException<int>(unavailable));

        var answer = new TaskCompletionSource<int>();
        Task<int> forAnswer = network.Run(() => answer.Task);

        network.Dispose();
        answer.SetException(new TolvikException("cut off", TolvikErrorCode.Other));
        game.Run(0.1f);

        Assert.True(forAnswer.IsCanceled);
        Assert.True(forNetwork.IsCanceled);
        Assert.True(forNextAttempt.IsCanceled);
    }
}
