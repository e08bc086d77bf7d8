using System.Text;

namespace Kestrane.Tolvik;

/// <summary>Uploads analytics events. Failures aren't reported as events, because that would cause the next upload.</summary>
public sealed partial class Client
{
    /// <summary>Short, because the player may be waiting, and the upload can be retried.</summary>
    private const int UPLOAD_MILLISECONDS = 3000;

    internal async Task Event(string name, IReadOnlyList<Dictionary<string, string>> data)
    {
        if (IsSessionRevoked)
            return;

        await Outside(async () =>
        {
            var properties = new Dictionary<string, string> { ["events"] = Json.Write(data) };
            using var limit = new CancellationTokenSource(TimeSpan.FromMilliseconds(UPLOAD_MILLISECONDS), game.Clock.Provider);
            await client.EventAsync(session, name, properties, canceller: limit.Token);
            return true;
        });
    }

    internal Task AnonymousEvent(IReadOnlyList<Dictionary<string, string>> data) => Outside(async () =>
    {
        using var content = new StringContent(Json.Write(data), Encoding.UTF8, "application/json");
        using var limit = new CancellationTokenSource(TimeSpan.FromMilliseconds(UPLOAD_MILLISECONDS), game.Clock.Provider);
        using HttpResponseMessage answer = await web.PostAsync("api/event/anonymous", content, limit.Token);
        answer.EnsureSuccessStatusCode();
        return true;
    });
}
