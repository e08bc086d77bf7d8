/*
 * Turns each socket message into a call on the connections or matches, and queues the answer on
 * the same connection. Handle reads the message twice, first for its "cid" and then in full, and
 * Answer picks the action by the field that is set. Match calls go through the gate with the
 * connection's token, and lookups of followed players run in the database. Refusals and other
 * exceptions from these steps end up in Handle, which turns them into error replies.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Answers the messages that games send on their sockets. A message with a "cid" gets exactly one reply, with the same "cid".</summary>
internal sealed class SocketMessages(Connections connections, Matches matches, Gate gate, Database database, ILogger<SocketMessages> log)
{
    /// <summary>Within these limits, the status of all followed players fits into one message.</summary>
    private const int MAX_FOLLOWED_AT_ONCE = 100, MAX_STATUS_LENGTH = 256;

    /// <summary>
    /// An exception that got out of here would end the connection's handling loop, so later
    /// messages would stay unanswered.
    /// </summary>
    public async Task Handle(Connection connection, byte[] message)
    {
        string? cid = null;
        try
        {
            // The "cid" is read first, because the game waits for the reply even if the rest of the message is invalid.
            cid = Read<Call>(message).Cid;
            await Answer(connection, Read<SocketMessage>(message));
        }
        catch (Refusal refusal)
        {
            SendError(connection, cid, refusal.Code, refusal.Message);
        }
        catch (Exception exception)
        {
            log.LogError(exception, "A socket message failed");
            SendError(connection, cid, Refusal.INTERNAL, "Internal server error");
        }
    }

    private async Task Answer(Connection connection, SocketMessage request)
    {
        switch (request)
        {
            case { StatusUpdate: StatusUpdate update }:
                // A null status passes this check, because comparing a null length gives false,
                // and it makes the player invisible. 256 characters pass and 257 are refused.
                if (update.Status?.Length > MAX_STATUS_LENGTH)
                    throw Refusal.Invalid("The status is too long");
                connections.SetStatus(connection, update.Status);
                Reply(connection, new { cid = request.Cid });
                break;
            case { StatusFollow: StatusFollow follow }:
                // Ids are looked up before Follow takes its lock. Follow then registers and reads
                // the visible players in one step, so no status change is missed in between.
                Presence[] presences = connections.Follow(connection, await Ids(connection, follow));
                Reply(connection, new { cid = request.Cid, status = new { presences } });
                break;
            case { StatusUnfollow: StatusFollow unfollow }:
                // Ids that aren't followed are ignored, so no lookup is needed.
                connections.Unfollow(connection, Texts(unfollow.Ids));
                Reply(connection, new { cid = request.Cid });
                break;
            case { MatchJoin: MatchName join }:
                await Join(connection, request.Cid, join.Match);
                break;
            case { MatchLeave: MatchName leave }:
                matches.Leave(leave.Match, connection);
                Reply(connection, new { cid = request.Cid });
                break;
            case { MatchData: MatchData data }:
                await HandleMatch(connection, data);
                break;
            default:
                throw Refusal.Invalid("The message has an unknown type");
        }
    }

    private async Task Join(Connection connection, string? cid, string match)
    {
        // This throws if no host has the match, so the connection only becomes a member of matches
        // that exist for its player.
        string state = await gate.Enter(connection.Token, player => matches.Join(player, match));
        // The result includes this connection, so the size is 1 for the first to join.
        Presence[] presences = matches.Enter(match, connection);
        Reply(connection, new
        {
            cid,
            match = new { match_id = match, authoritative = true, size = presences.Length, presences, self = connection.Presence }
        });
        // The state uses the same queue as the reply above, so it arrives after it.
        SendData(connection, match, Matches.JOIN_STATE, state);
    }

    /// <summary>
    /// The answer is match data without a "cid"; only an error reply carries one.
    /// </summary>
    private async Task HandleMatch(Connection connection, MatchData data)
    {
        // Only digits with an optional leading sign are accepted: "-5" passes, but "1,000" and "
        // 5" don't. A missing code is read as "0".
        if (!long.TryParse(data.Operation, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long operation))
            throw Refusal.Invalid("The operation code isn't a number");

        (long answered, string text) = await gate.Enter(connection.Token, player => matches.Handle(player, data.Match, operation, data.Data));
        SendData(connection, data.Match, answered, text);
    }

    /// <summary>Returns the ids of the players in the request who exist.</summary>
    private async Task<string[]> Ids(Connection connection, StatusFollow follow)
    {
        string[] ids = Texts(follow.Ids), names = Texts(follow.Names);
        // Duplicates and unknown players count too: 60 ids and 41 names are refused.
        if (ids.Length + names.Length > MAX_FOLLOWED_AT_ONCE)
            throw Refusal.Invalid($"At most {MAX_FOLLOWED_AT_ONCE} players can be followed at once");

        return await database.Run(store =>
        {
            // Ids without a player are left out, and OfType drops names for which the lookup gives
            // null.
            var players = new Players(store);
            return (string[])[.. ids.Where(id => players.Find(id) != null), .. names.Select(players.FindId).OfType<string>()];
        }, connection.Player);
    }

    /// <summary>Returns the list's texts, or refuses a null. The JSON reader checks for null everywhere except in lists.</summary>
    private static string[] Texts(string?[]? list) =>
        list == null ? [] : [.. list.Select(text => text ?? throw Refusal.Invalid("A list holds null"))];

    /// <summary>
    /// Malformed JSON and the JSON text "null" both become refusals, so the game gets a reason
    /// instead of an internal error.
    /// </summary>
    private static T Read<T>(byte[] message)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(message, Json.Options) ?? throw Refusal.Invalid("The message is null");
        }
        catch (JsonException)
        {
            throw Refusal.Invalid("The message can't be read");
        }
    }

    /// <summary>
    /// The serializer writes the bytes as Base64, the form in which MatchData reads them from the
    /// game.
    /// </summary>
    private static void SendData(Connection connection, string match, long operation, string data) => Reply(connection, new
    {
        match_data = new
        {
            match_id = match,
            op_code = operation.ToString(CultureInfo.InvariantCulture),
            data = Encoding.UTF8.GetBytes(data)
        }
    });

    /// <summary>
    /// Throwing makes Handle log the problem and send a short error, so that the game isn't left
    /// waiting for an answer.
    /// </summary>
    private static void Reply<T>(Connection connection, T reply)
    {
        if (!connection.Send(reply))
            throw new InvalidOperationException("The reply is larger than the game can take");
    }

    /// <summary>
    /// The result of Send is ignored, because this runs in Handle's catch blocks, where nothing
    /// would catch another exception.
    /// </summary>
    private static void SendError(Connection connection, string? cid, int code, string message) =>
        connection.Send(new { cid, error = new { code, message } });

    /// <summary>
    /// Holds nothing but the "cid", so a wrong type elsewhere can't hide it: for
    /// {"cid":"7","match_join":5}, the full read fails and the error still carries "7".
    /// </summary>
    private sealed record Call(string? Cid = null);

    /// <summary>
    /// One action field is expected. If several are set, the first matching case in Answer wins; if
    /// none is, the message is refused.
    /// </summary>
    private sealed record SocketMessage(
        string? Cid = null,
        [property: JsonPropertyName("status_update")] StatusUpdate? StatusUpdate = null,
        [property: JsonPropertyName("status_follow")] StatusFollow? StatusFollow = null,
        [property: JsonPropertyName("status_unfollow")] StatusFollow? StatusUnfollow = null,
        [property: JsonPropertyName("match_join")] MatchName? MatchJoin = null,
        [property: JsonPropertyName("match_leave")] MatchName? MatchLeave = null,
        [property: JsonPropertyName("match_data_send")] MatchData? MatchData = null);

    private sealed record StatusUpdate(string? Status = null);

    private sealed record StatusFollow(
        [property: JsonPropertyName("user_ids")] string?[]? Ids = null, [property: JsonPropertyName("usernames")] string?[]? Names = null);

    private sealed record MatchName([property: JsonPropertyName("match_id")] string Match);

    private sealed record MatchData(
        [property: JsonPropertyName("match_id")] string Match,
        [property: JsonPropertyName("op_code")] string Operation = "0",
        byte[]? Data = null);
}
