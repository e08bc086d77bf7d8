using System.Text;
using Brumedo.Http;
using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Extensions;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

/// <summary>The program's gateway with one member, who is also the game's server that vouches for logins.</summary>
internal sealed class FakeGateway : IHttpService, ILoyaltyCondition<string>
{
    /// <summary>Takes the request and never says anything, not even when nobody waits any more.</summary>
    public const int SILENCE = -1;

    /// <summary>The connection breaks.</summary>
    public const int BREAK = 0;

    public const string URL = "https://gateway.test/";

    private readonly Lock access = new();
    private readonly List<string> requests = [], reports = [];
    private readonly HashSet<string> confirmed = [], authTokens = [];
    private string accessToken = "";
    private int handoffs, logins;

    /// <summary>What the next requests get instead of an answer.</summary>
    public Queue<int> Troubles { get; } = [];

    /// <summary>Holds an answer back, by the last part of the request's address.</summary>
    public Func<string, Task> Delay { get; set; } = _ => Task.CompletedTask;

    /// <summary>The last part of each address, in the order they came.</summary>
    public string[] Requests => Copy(requests);

    /// <summary>What came over the event stream, line by line.</summary>
    public string[] Reports => Copy(reports);
    public string Status { get; set; } = """{"currentTierLevel":2,"statusCredits":640,"redeemPoints":120}""";
    public int Unread { get; set; }
    public bool Vouches { get; set; } = true;

    /// <summary>Instead of a session.</summary>
    public string? SessionBody { get; set; }

    /// <summary>The access token is good no more.</summary>
    public void EndLogin()
    {
        lock (access)
            accessToken = "";
    }

    public Task<bool> EnsureAsync(string data, CancellationToken cancellation)
    {
        lock (access)
            return Task.FromResult(Vouches && confirmed.Add(data));
    }

    public async Task<HttpResponseWithStringContent> GetStringResponseAsync(HttpRequest request, CancellationToken cancellation = default)
    {
        // As on a network, nothing comes back before the caller goes on.
        await Task.Yield();
        string name = request.Url.Split('/')[^1];
        (int status, string body) answer;
        lock (access)
        {
            requests.Add(name);
            answer = Troubles.TryDequeue(out int trouble) ? (trouble, "") : Answer(request);
        }

        await (answer.status == SILENCE ? new TaskCompletionSource().Task : Delay(name));
        return answer.status == BREAK
            ? throw new NoResponseException("Network error.")
            : new HttpResponseWithStringContent(answer.status, request, null, answer.body);
    }

    public Task<HttpContentResponse> SendRequestAsync(HttpRequest request, CancellationToken cancellation = default) =>
        throw new NotSupportedException();

    public void Dispose()
    {
    }

    private string[] Copy(List<string> list)
    {
        lock (access)
            return [.. list];
    }

    private (int Status, string Body) Answer(HttpRequest request)
    {
        if (request.Headers["studioCode"].Single() != "furrow")
            return (400, "");

        Cookie cookie = Cookie.Parse(request.Headers.GetValueOrDefault("Cookie")?.Single());
        string path = request.Url[URL.Length..];
        switch (path)
        {
            case "public/loyalty/auth-api/v1/handoffs":
                JObject body = JObject.Parse(Encoding.UTF8.GetString(request.Content!.Content));
                return (string?)body["studioCode"] == "furrow" && (string?)body["handoffType"] == "LOGIN"
                    ? (200, $$"""{"expiresAtMillis":1798000300000,"authHandoffId":"h-{{++handoffs}}"}""")
                    : (400, "");
            case "public/loyalty/auth/refresh-tokens":
                return request.Headers["x-geo-country"].Single() == "IS" && authTokens.Contains(cookie.GetValue("authToken") ?? "")
                    ? (200, LogIn(request))
                    : (401, "");
            case var _ when path.EndsWith("/establish-session"):
                return confirmed.Contains(path.Split('/')[^2]) ? (200, SessionBody ?? LogIn(request)) : (403, "");
            case var _ when accessToken == "" || cookie.GetValue("accessToken") != accessToken:
                return (401, "");
            case "studio/furrow/loyalty-program/public/user-api/v1/users/player-1":
                return (200, Status);
            case "studio/furrow/public/notifications-api/v1/notifications/unread":
                return (200, $$"""{"notifications":[{{string.Join(',', Enumerable.Repeat("""{"payload":{"tier":2}}""", Unread))}}]}""");
            case "studio/furrow/loyalty/client-event-stream/events/file":
                reports.AddRange(Encoding.UTF8.GetString(request.Content!.Content).TrimEnd('\n').Split('\n'));
                return (200, """{"Result":"OK"}""");
            default:
                return (404, "");
        }
    }

    private string LogIn(HttpRequest request)
    {
        Assert.Equal("true", request.Headers["X-Tokens-In-Body"].Single());
        logins++;
        authTokens.Add($"auth-{logins}");
        accessToken = $"access-{logins}";
        return $$"""{"authToken":"auth-{{logins}}","accessToken":"{{accessToken}}","status":"OK","isGuest":false}""";
    }
}
