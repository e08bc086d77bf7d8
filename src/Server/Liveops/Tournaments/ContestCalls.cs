using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Answers the game's calls about contests. Where there is no board or result, the game expects the text "null".</summary>
internal sealed class ContestCalls(Every<Contest> contests)
{
    private const string NOTHING = "null";

    [Procedure("GetTournamentLeaderboard")]
    public object GetBoard(PlayerSession player, Request request) => (object?)Find(request)?.Rank(player) ?? NOTHING;

    [Procedure("GetCompletedTournament")]
    public object GetResult(PlayerSession player, Request request) => (object?)Find(request)?.DescribeResult(player) ?? NOTHING;

    [Procedure("GrantCompletedTournament")]
    public void Pay(PlayerSession player, Request request) =>
        (Find(request) ?? throw Refusal.NotFound("There is no such contest")).Pay(player);

    private Contest? Find(Request request) => contests.FirstOrDefault(contest => contest.Id == request.Id);

    internal sealed record Request([property: JsonPropertyName("liveopsId")] string Id = "");
}
