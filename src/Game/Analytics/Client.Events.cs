using System.Net.Http;
using System.Text;

namespace Kestrane.Tolvik;

/// <summary>Uploads of events. They report nothing themselves, or a failure would bring about the next.</summary>
public sealed partial class Client
{
    internal async Task Event(string name, IReadOnlyList<Dictionary<string, string>> data)
    {
        if (IsSessionRevoked)
            return;

        var properties = new Dictionary<string, string> { ["events"] = Json.Write(data) };
        await Outside(async () =>
        {
            await client.EventAsync(session, name, properties);
            return true;
        });
    }

    internal Task AnonymousEvent(IReadOnlyList<Dictionary<string, string>> data) => Outside(async () =>
    {
        using var content = new StringContent(Json.Write(data), Encoding.UTF8, "application/json");
        using HttpResponseMessage answer = await web.PostAsync("api/event/anonymous", content);
        answer.EnsureSuccessStatusCode();
        return true;
    });
}
