/*
 * Runs the loyalty client against the fake gateway and checks both what the caller sees and which
 * requests were made. Membership supplies the client, the gateway and a way to let time pass: Run
 * and RunUntil carry a test over waits and timeouts. Tests that use Begin start with a player who
 * is logged in, which has already cost three requests. Failures are provoked through the gateway's
 * Troubles, Delay, Vouches and SessionBody.
 */
using Brumedo.Loyalty;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Status;
using Jorn.Api;

namespace Kestrane.Services.Tests;

/// <summary>Tests logins, status and notifications over a gateway that sometimes fails.</summary>
public class LoyaltyClientShould
{
    /// <summary>
    /// The second InitializeAsync adds no request; the second "player-1" comes from RefreshAsync.
    /// Changed is raised for both loads, but RedeemPointsChanged just once, as the points stay at
    /// 120.
    /// </summary>
    [Fact]
    public async Task LogThePlayerInAndKnowTheStatus()
    {
        Membership membership = new();
        Assert.Equal(-1, membership.Client.Status.Current.CurrentTierLevel);
        List<string> told = [];
        membership.Client.Status.Changed += status => told.Add($"tier {status.CurrentTierLevel}");
        membership.Client.Status.RedeemPointsChanged += points => told.Add($"points {points}");

        await membership.Client.InitializeAsync();
        await membership.Client.InitializeAsync();
        await membership.Client.Status.RefreshAsync();

        LoyaltyStatusInfo status = membership.Client.Status.Current;
        // The gateway's answer has no expiry date, which has to appear as the year 9999.
        Assert.Equal((640, 120, 9999), (status.StatusCredits, status.RedeemPoints, status.RedeemPointsExpiresAt.Year));
        Assert.Equal(["tier 2", "points 120", "tier 2"], told);
        Assert.Equal(["handoffs", "establish-session", "player-1", "player-1"], membership.Gateway.Requests);
        Assert.Equal(["callback_result", "eligibility_checked"], membership.ReportNames);
    }

    /// <summary>
    /// Five failures are survived and the sixth ends the attempt. The waits between six tries add
    /// up to 15.5 seconds, and six silent tries take another 60, or ten each. A 404 is not
    /// repeated, and neither is a 201, which counts as a failure although it is a success code.
    /// </summary>
    [Theory]
    [InlineData("503 503 500 0 599", null, 15.5)]
    [InlineData("503 503 503 503 503 503", "Service", 15.5)]
    [InlineData("0 0 0 0 0 0", "Network error.", 15.5)]
    [InlineData("-1 -1 -1 -1 -1 -1", "The gateway took too long to answer.", 75.5)]
    [InlineData("404", "Not Found", 0)]
    [InlineData("201", "Created", 0)]
    public async Task RepeatFailedRequestsButNotForEver(string troubles, string? cause, double seconds)
    {
        Membership membership = new();
        foreach (string trouble in troubles.Split(' '))
            membership.Gateway.Troubles.Enqueue(int.Parse(trouble, null));

        Task start = membership.Client.InitializeAsync();
        // Run reports the seconds that passed for the client. The upper bound is loose, so the
        // lower one is what shows that the waits took place.
        Assert.InRange(await membership.Run(start), seconds, seconds + 60);
        if (cause is not null)
        {
            LoyaltyException failure = await Assert.ThrowsAsync<LoyaltyException>(() => start);
            Assert.Equal(LoyaltyOperations.NetworkAuth, failure.Operation);
            Assert.StartsWith(cause, failure.InnerException!.Message);
            failure = await Assert.ThrowsAsync<LoyaltyException>(() => membership.Client.OpenWidgetAsync());
            Assert.Equal(LoyaltyOperations.NotInitializedCall, failure.Operation);
        }

        // A failed start must not be remembered: the same client can be initialized again. After a
        // successful start this call is harmless.
        await membership.Client.InitializeAsync();
        Assert.Equal(120, membership.Client.Status.Current.RedeemPoints);
    }

    [Fact]
    public async Task CancelOneCallerWithoutTheOthers()
    {
        Membership membership = new();
        membership.Gateway.Troubles.Enqueue(FakeGateway.SILENCE);
        using CancellationTokenSource impatience = new();
        // The leaving caller comes first, so its call starts the shared work, and its cancellation
        // must not end that work for the other.
        Task leaving = membership.Client.InitializeAsync(impatience.Token), staying = membership.Client.InitializeAsync();

        await impatience.CancelAsync();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => leaving.WaitAsync(RealTime.Patience));
        Assert.False(staying.IsCompleted);

        await membership.Run(staying);
        await staying;
        // Two handoffs for two callers are one silent request and its repetition, not one request
        // each.
        Assert.Equal(["handoffs", "handoffs", "establish-session", "player-1"], membership.Gateway.Requests);
    }

    /// <summary>
    /// A refusal by the game is reported as the result "false", not as an error, and leaves the
    /// client able to start again.
    /// </summary>
    [Fact]
    public async Task MakeANewHandoffAfterOneThatTheGameDidNotConfirm()
    {
        Membership membership = new();
        membership.Gateway.Vouches = false;
        LoyaltyException failure = await Assert.ThrowsAsync<LoyaltyException>(() => membership.Client.InitializeAsync());
        Assert.Equal(("HANDOFF_CONFIRM_CHECK", "Handoff with id h-1 was not confirmed"), (failure.Operation, failure.Message));
        Assert.Equal("false", membership.Reports.Single()["result"]);

        membership.Gateway.Vouches = true;
        await membership.Client.InitializeAsync();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task RenewALoginOnceForAllWhoNeedIt(bool isOneLate)
    {
        Membership membership = await new Membership().Begin();
        membership.Gateway.EndLogin();
        membership.Gateway.Unread = 3;

        // Holds back both refusals until both requests have been made, so that neither call can
        // profit from the other's renewal before it is sent.
        TaskCompletionSource bothAreRefused = new();
        Task status = Task.CompletedTask;
        membership.Gateway.Delay = async name =>
        {
            await bothAreRefused.Task;
            // In the late case, the count learns of its refusal after the status call has already
            // renewed the login. It must then repeat its request with the new token rather than
            // renew again. Waiting for other names too would make the status call wait for itself.
            if (isOneLate && name == "unread")
                await status;
        };
        status = membership.Client.Status.RefreshAsync();
        Task<int> count = membership.Client.Notifications.GetCurrentCountAsync();
        // Three requests came from Begin, so five means that both calls have arrived.
        await membership.RunUntil(() => membership.Gateway.Requests.Length == 5);
        bothAreRefused.SetResult();

        Assert.Equal(3, await count);
        await status;
        // Sorted, because the two calls can interleave differently. A single "refresh-tokens" is
        // the point of the test.
        Assert.Equal(["player-1", "player-1", "refresh-tokens", "unread", "unread"], membership.Gateway.Requests[3..].Order());
    }

    [Fact]
    public async Task KeepALoginThatCouldNotBeRenewed()
    {
        Membership membership = await new Membership().Begin();
        membership.Gateway.EndLogin();
        // The first 401 refuses the status request and the second its renewal. The last refresh
        // succeeds only if the client has kept its auth token after that.
        membership.Gateway.Troubles.Enqueue(401);
        membership.Gateway.Troubles.Enqueue(401);
        LoyaltyException failure = await Assert.ThrowsAsync<LoyaltyException>(() => membership.Client.Status.RefreshAsync());
        Assert.Equal("Unauthorized", Assert.IsType<ApiResponseException>(failure.InnerException).Message);
        Assert.Equal(120, membership.Client.Status.Current.RedeemPoints);

        await membership.Client.Status.RefreshAsync();
    }

    /// <summary>The formatter's exception quotes the text that it couldn't read, which contains the session's tokens.</summary>
    [Theory]
    [InlineData("\"access-secret\"")]
    [InlineData("""{"authToken":"auth-secret"}""")]
    public async Task NotAcceptHalfASessionNorQuoteIt(string body)
    {
        Membership membership = new();
        membership.Gateway.SessionBody = body;
        LoyaltyException failure = await Assert.ThrowsAsync<LoyaltyException>(() => membership.Client.InitializeAsync());
        Assert.Equal("Failed to parse result.", failure.InnerException!.Message);
        // ToString includes the inner exceptions, so the check covers the whole chain.
        Assert.DoesNotContain("secret", failure.ToString());
    }

    /// <summary>
    /// After disposal even reading the Status property throws, not just the calls that would send
    /// requests.
    /// </summary>
    [Fact]
    public async Task EndItsServicesAndRefuseFurtherCalls()
    {
        Membership membership = await new Membership().Begin();
        membership.Client.Dispose();
        Assert.True(membership.IsDisposed);
        Assert.Contains("LoyaltyClient is already disposed", Assert.Throws<ObjectDisposedException>(() => membership.Client.Status).Message);
        await Assert.ThrowsAsync<ObjectDisposedException>(() => membership.Client.InitializeAsync());
    }
}
