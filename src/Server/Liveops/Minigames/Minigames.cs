/*
 * Passes the game's requests to open or continue a mini-game's match to the hosts, and returns the
 * id from the first one that recognises the ticket or match.
 */
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Finds the host of a mini-game.</summary>
internal sealed class Minigames(Every<IMinigameHost> hosts)
{
    [Procedure("CreateMinigame")]
    public string Create(PlayerSession player, CreateRequest request) => First(host => host.Open(player, request.Ticket));

    [Procedure("RecreateMinigame")]
    public string Recreate(PlayerSession player, RecreateRequest request) => First(host => host.Reopen(player, request.Match, request.Type));

    /// <summary>
    /// Select is lazy, so hosts after the first one with an id aren't asked and open nothing. If
    /// every host returns null, the call fails.
    /// </summary>
    private string First(Func<IMinigameHost, string?> ask) =>
        hosts.Select(ask).FirstOrDefault(match => match != null) ?? throw Matches.NotFound();

    internal sealed record CreateRequest([property: JsonPropertyName("ticketId")] string Ticket);

    internal sealed record RecreateRequest(
        [property: JsonPropertyName("match_id")] string Match, [property: JsonPropertyName("match_type")] string Type);
}
