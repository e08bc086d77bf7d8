/*
 * Logs a new player in over HTTP and plays turns against a running server. LogIn must come first:
 * it fetches the token, raises level and energy directly in the database, and queues the first
 * outcomes. Each PlayTurn then spends one outcome and queues those in the answer. Turns and event
 * pulls both go through Call, which repeats refused requests under one key.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Kestrane.Server;

namespace Kestrane.Bench;

/// <summary>Plays turns as the game reports them: each reveals the next outcome that the server has dealt.</summary>
internal sealed class TurnPlayer : IDisposable
{
    /// <summary>
    /// Seeds each player's random pauses differently, but alike from run to run. Players log in
    /// concurrently, hence the interlocked increment.
    /// </summary>
    private static int players;

    private readonly HttpClient web;
    private readonly string events;
    private readonly Queue<string> outcomes = [];
    private readonly Random luck = new(Interlocked.Increment(ref players));

    private TurnPlayer(HttpClient web, IEnumerable<TimedEvent> events)
    {
        this.web = web;
        // Already a JSON array, so PullEvents can paste it into its payload unquoted.
        this.events = JsonSerializer.Serialize(events.Select(known => known.Id));
    }

    public static async Task<TurnPlayer> LogIn(ServerHost server)
    {
        var web = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { BaseAddress = server.Address };
        // The login itself is authorized by the server's key as user name with an empty password;
        // the player's token replaces it below.
        web.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue(
            "Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes(server.Key + ":")));
        using HttpResponseMessage login = await web.PostAsync(
            "/v2/account/authenticate/device?create=true", new StringContent($$"""{"id":"{{Guid.NewGuid()}}"}"""));
        using JsonDocument reply = JsonDocument.Parse(await login.Content.ReadAsStringAsync());
        web.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", reply.RootElement.GetProperty("token").GetString());

        // The player gets enough energy for any number of turns, and a level at which every event is open.
        await server.Database.Run(store => store.Execute(
            "UPDATE amounts SET amount = 30, checksum = NULL WHERE kind = 'statistic' AND code = 'Level' AND amount <> 30"));
        // Like the level above, this changes the rows of all players in the database, but skips
        // those that still have enough.
        await server.Database.Run(store => store.Execute(
            "UPDATE amounts SET amount = 1000000, checksum = NULL WHERE kind = 'balance' AND code = 'ST' AND amount < 500000"));
        var player = new TurnPlayer(web, server.Features.Get<TimedEvents>().All);
        // Without these first outcomes, the first PlayTurn would throw on an empty queue.
        player.Queue(await player.Call("GetFromBucket", "{}"), "Items");
        return player;
    }

    public async Task PlayTurn()
    {
        // One player's turns must run one after another, because each takes its outcome from what
        // earlier answers queued.
        string turn = $$"""
            {"transaction_id":"{{Guid.NewGuid()}}","bet":1,"vc":{"itemId":"CN","amount":5},
            "collectables":[{"itemId":"{{outcomes.Dequeue()}}","amount":1}]}
            """;
        Queue(await Call("ProcessTurn", turn), "next_items");
    }

    /// <summary>Asks for all timed events at once, as the game does at its start.</summary>
    public Task PullEvents() =>
        Call("FetchAndActivateLiveopsEvents", $$"""{"includeList":{{events}},"trigger":"AppLoad"}""");

    public void Dispose() => web.Dispose();

    private void Queue(string reply, string name)
    {
        using JsonDocument items = JsonDocument.Parse(reply);
        foreach (JsonElement item in items.RootElement.GetProperty(name).EnumerateArray())
            outcomes.Enqueue(item.GetProperty("id").GetString()!);
    }

    private async Task<string> Call(string procedure, string payload)
    {
        // Made once per call, not per attempt, so that repeats carry the same key and can be
        // recognized as one call.
        string key = Guid.CreateVersion7().ToString();
        HttpResponseMessage response;

        // An overloaded server refuses calls, and games repeat them after a pause.
        while ((response = await Send(procedure, payload, key)).StatusCode == HttpStatusCode.ServiceUnavailable)
            await Task.Delay(TimeSpan.FromSeconds(luck.NextDouble()), TimeProvider.System);

        using HttpResponseMessage answer = response;
        // Any other failure throws here, so it ends the measurement instead of counting as a quick
        // answer.
        answer.EnsureSuccessStatusCode();
        using JsonDocument reply = JsonDocument.Parse(await answer.Content.ReadAsStringAsync());
        // The payload is JSON within a string, which the caller parses again.
        return reply.RootElement.GetProperty("payload").GetString()!;
    }

    private async Task<HttpResponseMessage> Send(string procedure, string payload, string key)
    {
        // Wraps the JSON text in a JSON string: {} is sent as "{}", quotes included.
        string body = JsonSerializer.Serialize(payload);
        // A request message can be sent only once, so each attempt builds its own.
        using var request = new HttpRequestMessage(HttpMethod.Post, $"/v2/rpc/{procedure}") { Content = new StringContent(body) };
        request.Headers.Add("Idempotency-Key", key);
        return await web.SendAsync(request);
    }
}
