using System.Buffers.Text;
using System.Text;
using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>A logged-in player that calls procedures as a foreign client would.</summary>
public sealed class TestPlayer
{
    private readonly RunningServer server;

    internal TestPlayer(RunningServer server, JsonElement login)
    {
        this.server = server;
        Token = login.GetProperty("token").GetString()!;
        RefreshToken = login.GetProperty("refresh_token").GetString()!;
        using JsonDocument claims = JsonDocument.Parse(Base64Url.DecodeFromChars(Token.Split('.')[1]));
        Id = claims.RootElement.GetProperty("uid").GetString()!;
    }

    public string Id { get; }

    public string Token { get; }

    public string RefreshToken { get; }

    /// <summary>Calls a procedure that must succeed and reads its JSON reply.</summary>
    public async Task<T> Call<T>(string procedure, object? request = null) =>
        JsonSerializer.Deserialize<T>(await Call(procedure, request), JsonSerializerOptions.Web)!;

    /// <summary>Calls a procedure that must succeed and gives back its payload.</summary>
    public async Task<string> Call(string procedure, object? request = null)
    {
        (int status, JsonElement body) = await TryCall(procedure, request);
        Assert.True(status == 200, $"{procedure} answered {status}: {body}");
        return body.GetProperty("payload").GetString()!;
    }

    /// <summary>Asks which of these events run, and for their data.</summary>
    public Task<Dictionary<string, JsonElement>> Pull(string[] ids, string trigger = "") =>
        Call<Dictionary<string, JsonElement>>("FetchAndActivateLiveopsEvents", new { includeList = ids, trigger });

    /// <summary>Calls a procedure that must be refused and gives back the refusal.</summary>
    public async Task<(int Status, int Code, string Message)> Refused(string procedure, object? request = null)
    {
        (int status, JsonElement body) = await TryCall(procedure, request);
        Assert.True(status >= 400, $"{procedure} should be refused, but answered {status}: {body}");
        return (status, body.GetProperty("code").GetInt32(), body.GetProperty("message").GetString()!);
    }

    /// <summary>A request is an object, or a text that is sent as it is.</summary>
    public async Task<(int Status, JsonElement Body)> TryCall(string procedure, object? request = null, string? key = null)
    {
        string payload = request as string ?? (request == null ? "" : JsonSerializer.Serialize(request));
        using var message = new HttpRequestMessage(HttpMethod.Post, $"/v2/rpc/{procedure}");
        message.Headers.Add("Authorization", "Bearer " + Token);
        if (key != null)
            message.Headers.Add("Idempotency-Key", key);
        message.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(JsonSerializer.Serialize(payload)));

        using HttpResponseMessage response = await server.Http.SendAsync(message);
        using JsonDocument body = JsonDocument.Parse(await response.Content.ReadAsStringAsync());
        return ((int)response.StatusCode, body.RootElement.Clone());
    }
}
