using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>Carries requests to the hosts of matches and their answers back, and knows who is in which match.</summary>
internal sealed class Matches(Every<IMatchHost> hosts, StoredAnswers answers)
{
    private const int NOT_FOUND = 4;
    public const long JOIN_STATE = 0;

    private readonly Lock gate = new();
    private readonly Dictionary<string, List<Connection>> members = [];

    public static Refusal NotFound() => new(404, NOT_FOUND, "Match not found");

    /// <summary>The state for the game to start from.</summary>
    public string Join(PlayerSession player, string match) =>
        hosts.Select(host => host.Join(player, match)).FirstOrDefault(state => state != null) is object found
            ? Json.Write(found)
            : throw NotFound();

    /// <summary>Carries out a request once per message id; the game sends the same one again when it misses the answer.</summary>
    public (long Operation, string Data) Handle(PlayerSession player, string match, long operation, byte[]? data)
    {
        JsonObject request = (JsonObject)Json.ReadRequest(Encoding.UTF8.GetString(data ?? []), typeof(JsonObject));
        string? id = request["messageId"] is JsonValue value && value.TryGetValue(out string? text) ? text : null;

        // The same message may reach the match that has replaced the one it was first sent to.
        Answer answer = answers.Once(player, "match", id, () =>
        {
            MatchReply reply = hosts.Select(host => host.Handle(player, match, new MatchRequest(operation, request)))
                .FirstOrDefault(reply => reply != null) ?? throw NotFound();
            JsonObject content = JsonSerializer.SerializeToNode(reply.Content, Json.OPTIONS)!.AsObject();
            content["Message_Id"] = id;
            return new Answer(200, content.ToJsonString(Json.OPTIONS), reply.Operation);
        });
        return answer.Status == 200 ? (answer.Code, answer.Text) : throw new Refusal(answer.Status, (int)answer.Code, answer.Text);
    }

    /// <summary>Adds a connection to a match and returns everyone in it.</summary>
    public Presence[] Enter(string match, Connection connection)
    {
        lock (gate)
        {
            if (!members.TryGetValue(match, out List<Connection>? all))
                members.Add(match, all = []);
            if (!all.Contains(connection))
            {
                Tell(all, match, joins: [connection.Presence], leaves: []);
                all.Add(connection);
            }
            return [.. all.Select(member => member.Presence)];
        }
    }

    public void Leave(string match, Connection connection)
    {
        lock (gate)
        {
            if (!members.TryGetValue(match, out List<Connection>? all) || !all.Remove(connection))
                return;
            if (all.Count == 0)
                members.Remove(match);
            Tell(all, match, joins: [], leaves: [connection.Presence]);
        }
    }

    public void LeaveAll(Connection connection)
    {
        lock (gate)
        {
            foreach (string match in members.Where(pair => pair.Value.Contains(connection)).Select(pair => pair.Key).ToList())
                Leave(match, connection);
        }
    }

    private static void Tell(List<Connection> members, string match, Presence[] joins, Presence[] leaves)
    {
        foreach (Connection member in members)
            member.Mention(new { match_presence_event = new { match_id = match, joins, leaves } });
    }
}
