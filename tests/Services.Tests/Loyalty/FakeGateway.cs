/*
 * Answers HTTP requests in memory, in place of a network, and keeps the state of one member's
 * login. SendAsync records the request, then takes its answer from Troubles if one is queued, or
 * else from Answer, and finally applies the delay. A login runs from a handoff through
 * EnsureAsync, which confirms its id, to establish-session, where LogIn issues the tokens that
 * later requests must show. The lock guards the lists, the tokens and the counters, as requests
 * can overlap.
 */
using System.Net;
using System.Net.Http;
using Brumedo.Loyalty.Configuration;

namespace Kestrane.Services.Tests;

/// <summary>The loyalty program's gateway with one member, and the game's server that confirms the member's logins.</summary>
internal sealed class FakeGateway : HttpMessageHandler, ILoyaltyCondition<string>
{
    /// <summary>Takes the request and never answers, not even after the caller's timeout.</summary>
    public const int SILENCE = -1;

    /// <summary>
    /// Makes the request throw, as a lost connection would, instead of returning a status.
    /// </summary>
    public const int BREAK = 0;

    public const string URL = "https://gateway.test/";

    private readonly Lock access = new();
    private readonly List<string> requests = [], reports = [];
    /// <summary>
    /// Auth tokens add up and all stay valid for a renewal, whereas there is one current access
    /// token, replaced at each login.
    /// </summary>
    private readonly HashSet<string> confirmed = [], authTokens = [];
    private string accessToken = "";
    private int handoffs, logins;

    /// <summary>Failures for the next requests: a status code, <see cref="SILENCE"/> or <see cref="BREAK"/>.</summary>
    public Queue<int> Troubles { get; } = [];

    /// <summary>Delays an answer; gets the last part of the request's address.</summary>
    public Func<string, Task> Delay { get; set; } = _ => Task.CompletedTask;

    /// <summary>The last part of each request's address, in order.</summary>
    public string[] Requests => Copy(requests);

    /// <summary>The lines received over the event stream.</summary>
    public string[] Reports => Copy(reports);
    public string Status { get; set; } = """{"currentTierLevel":2,"statusCredits":640,"redeemPoints":120}""";
    public int Unread { get; set; }
    public bool Vouches { get; set; } = true;

    /// <summary>Replaces the session in the answer to a login.</summary>
    public string? SessionBody { get; set; }

    /// <summary>
    /// Requests with the old access token now get a 401, but the auth tokens remain, so the client
    /// can still renew its login.
    /// </summary>
    public void EndLogin()
    {
        lock (access)
            accessToken = "";
    }

    /// <summary>
    /// Acts as the game's server. An id can be confirmed once, since Add returns false for a
    /// repeated one, and while Vouches is false the id isn't stored at all.
    /// </summary>
    public Task<bool> EnsureAsync(string data, CancellationToken cancellation)
    {
        lock (access)
            return Task.FromResult(Vouches && confirmed.Add(data));
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        string name = request.RequestUri!.Segments[^1];
        // Read before the lock is taken, because await isn't allowed inside it.
        string body = request.Content is null ? "" : await request.Content.ReadAsStringAsync(CancellationToken.None);
        (int Status, string Body) answer;
        lock (access)
        {
            requests.Add(name);
            // A queued trouble bypasses Answer, so a failed request creates no handoff and no
            // login. The answer is also settled before any delay: a 401 stays a 401 even if the
            // login is renewed while it is held back.
            answer = Troubles.TryDequeue(out int trouble) ? (trouble, "") : Answer(request, body);
        }

        // The task of the new source never completes, and the cancellation token is ignored, so
        // the caller has to enforce its own timeout.
        await (answer.Status == SILENCE ? new TaskCompletionSource().Task : Delay(name));
        return answer.Status == BREAK
            ? throw new HttpRequestException("The connection is gone.")
            : new HttpResponseMessage((HttpStatusCode)answer.Status) { Content = new StringContent(answer.Body) };
    }

    private static string? GetHeader(HttpRequestMessage request, string name) =>
        request.Headers.TryGetValues(name, out IEnumerable<string>? values) ? values.Single() : null;

    private string[] Copy(List<string> list)
    {
        lock (access)
            return [.. list];
    }

    private (int Status, string Body) Answer(HttpRequestMessage request, string body)
    {
        if (GetHeader(request, "studioCode") != "furrow")
            return (400, "");

        string cookie = GetHeader(request, "Cookie") ?? "";
        string path = request.RequestUri!.AbsolutePath[1..];
        // The order of the cases matters: handoffs, renewals and new sessions work without an
        // access token, so they come before the case that demands one, and the member's own
        // addresses come after it.
        switch ($"{request.Method} {path}")
        {
            case "POST public/loyalty/auth-api/v1/handoffs":
                return body == """{"studioCode":"furrow","handoffType":"LOGIN"}"""
                    ? (200, $$"""{"expiresAtMillis":1798000300000,"authHandoffId":"h-{{++handoffs}}"}""")
                    : (400, "");
            case "POST public/loyalty/auth/refresh-tokens":
                return GetHeader(request, "x-geo-country") == "IS" && authTokens.Contains(cookie)
                    ? (200, LogIn(request))
                    : (401, "");
            case var _ when path.EndsWith("/establish-session"):
                // The id is the part before the last: "h-1" in an address that ends with
                // "h-1/establish-session". With SessionBody set, LogIn doesn't run and no token is
                // issued.
                return confirmed.Contains(path.Split('/')[^2]) ? (200, SessionBody ?? LogIn(request)) : (403, "");
            // The check for an empty token is needed because a cookie of "accessToken=" would
            // otherwise match after EndLogin.
            case var _ when accessToken == "" || cookie != $"accessToken={accessToken}":
                return (401, "");
            case "GET studio/furrow/loyalty-program/public/user-api/v1/users/player-1":
                return (200, Status);
            case "GET studio/furrow/public/notifications-api/v1/notifications/unread":
                return (200, $$"""{"notifications":[{{string.Join(',', Enumerable.Repeat("""{"payload":{"tier":2}}""", Unread))}}]}""");
            case "POST studio/furrow/loyalty/client-event-stream/events/file":
                reports.AddRange(body.TrimEnd('\n').Split('\n'));
                return (200, """{"Result":"OK"}""");
            default:
                return (404, "");
        }
    }

    /// <summary>
    /// Runs with the lock held by SendAsync. The first login issues auth-1 and access-1, the second
    /// auth-2 and access-2. The auth token is stored in the form of its cookie, so that it can be
    /// compared with the header directly.
    /// </summary>
    private string LogIn(HttpRequestMessage request)
    {
        Assert.Equal("true", GetHeader(request, "X-Tokens-In-Body"));
        logins++;
        authTokens.Add($"authToken=auth-{logins}");
        accessToken = $"access-{logins}";
        return $$"""{"authToken":"auth-{{logins}}","accessToken":"{{accessToken}}","status":"OK","isGuest":false}""";
    }
}
