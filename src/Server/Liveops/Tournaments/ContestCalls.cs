using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What the game asks about contests. It knows no answer for "there is none" but this text.</summary>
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
