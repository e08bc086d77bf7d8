using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Passes requests to the hosts of matches, and stores which connections are in which match. Games whose network doesn't allow open
/// connections use calls instead.
/// </summary>
internal sealed class Matches(Every<IMatchHost> hosts, StoredAnswers answers)
{
    private const int NOT_FOUND = 4;
    public const long JOIN_STATE = 0;

    private readonly Lock gate = new();
    private readonly Dictionary<string, List<Connection>> members = [];

    public static Refusal NotFound() => new(404, NOT_FOUND, RefusalTexts.MATCH_NOT_FOUND);

    /// <summary>Returns the state with which the game starts.</summary>
    public string Join(PlayerSession player, string match) =>
        hosts.Select(host => host.Join(player, match)).FirstOrDefault(state => state != null) is object found
            ? Json.Write(found)
            : throw NotFound();

    /// <summary>Answers a request, once for each message id. The game sends the same message again if the answer doesn't arrive.</summary>
    public (long Operation, string Data) Handle(PlayerSession player, string match, long operation, byte[]? data)
    {
        JsonObject request = (JsonObject)Json.ReadRequest(Encoding.UTF8.GetString(data ?? []), typeof(JsonObject));
        string? id = request["messageId"] is JsonValue value && value.TryGetValue(out string? text) ? text : null;

        // The game may repeat the message in the match that has replaced the first one.
        Answer answer = answers.Once(player, "match", id, () =>
        {
            MatchReply reply = hosts.Select(host => host.Handle(player, match, new MatchRequest(operation, request)))
                .FirstOrDefault(reply => reply != null) ?? throw NotFound();
            JsonObject content = JsonSerializer.SerializeToNode(reply.Content, Json.Options)!.AsObject();
            content["Message_Id"] = id;
            return new Answer(200, content.ToJsonString(Json.Options), reply.Operation);
        });
        return answer.Status == 200 ? (answer.Code, answer.Text) : throw new Refusal(answer.Status, (int)answer.Code, answer.Text);
    }

    [Procedure("JoinMatch")]
    public string Join(PlayerSession player, MatchCall call) => Join(player, call.Match);

    [Procedure("SendMatchState")]
    public MatchAnswer Handle(PlayerSession player, MatchMove move)
    {
        (long operation, string data) = Handle(player, move.Match, move.Operation, Encoding.UTF8.GetBytes(move.Data));
        return new MatchAnswer(operation, data);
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

    internal sealed record MatchCall([property: JsonPropertyName("match_id")] string Match);

    /// <param name="Data">The text of a JSON object, the same as on an open connection.</param>
    internal sealed record MatchMove(
        [property: JsonPropertyName("match_id")] string Match, [property: JsonPropertyName("op_code")] long Operation,
        [property: JsonPropertyName("data")] string Data);

    internal sealed record MatchAnswer(
        [property: JsonPropertyName("op_code")] long Operation, [property: JsonPropertyName("data")] string Data);
}
