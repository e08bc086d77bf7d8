/*
 * Asks the server for an opponent, chosen by it or given by id, and turns its answer into a
 * StealGame or an AttackGame. Neither game has joined its match yet; that is left to the caller.
 */
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Finds opponents, and creates the raids against them.</summary>
public sealed class SocialGames(Client client, Player player)
{
    private const int LONGEST_TEXT = 100;

    /// <param name="opponentId">The opponent's id; if null, the server chooses one.</param>
    public async Task<Raid> GetById(string id, string? opponentId = null)
    {
        string found = opponentId == null
            ? await client.FindMatch(id, player.IsInLiteMode)
            : await client.FindSpecificMatch(id, opponentId, player.IsInLiteMode);
        // The search stays outside this try, so an error is sent when the found data can't be
        // turned into a raid, not when the search fails.
        try
        {
            return id == OutcomeIds.STEAL
                ? new StealGame(client, MatchData.Read<StealData>(found))
                : new AttackGame(client, MatchData.Read<AttackData>(found));
        }
        catch (Exception failure)
        {
            Send("quality", "FillMatchError",
                ("error", failure.ToString().Cut(LONGEST_TEXT)), ("error_message", failure.Message.Cut(LONGEST_TEXT)), ("social_game_id", id));
            throw;
        }
    }
}
