using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Calls that find an opponent to raid, and create the match that is then played over the socket.</summary>
public sealed partial class Client
{
    internal TimeProvider Clock => game.Clock.Provider;

    /// <summary>
    /// Stores on the disk how many boxes of a steal are open. If the game ends before the steal does, the next login tells the server.
    /// </summary>
    public void KeepOpened(OpenedBoxes opened)
    {
        game.Preferences.SetText(OpenedBoxes.VARIABLE, opened.ToString());
        game.Preferences.Save();
    }

    /// <summary>Ends a steal whose match can't be reached any more.</summary>
    public Task EndSteal(OpenedBoxes opened) => CallForText("EndSteal", opened);

    /// <param name="matchLable">"Attack" or "Steal".</param>
    /// <returns>The initial state of the match, as the server's text.</returns>
    public Task<string> FindMatch(string matchLable, bool isLiteMode) =>
        Report("FindMatch_failed", () => AskProcedure($"Find{matchLable}Match", DescribeSearch(isLiteMode)), details: $" | matchLable: {matchLable}");

    public Task<string> FindSpecificMatch(string matchLable, string opponentId, bool isLiteMode) =>
        AskForText($"FindSpecific{matchLable}Match", new Dictionary<string, object?>([new("opponentId", opponentId), .. DescribeSearch(isLiteMode)]));

    /// <summary>Creates a match from a raid that was found, possibly hours ago. Returns the match's id.</summary>
    public Task<string> CreateMatch(string matchID, string matchType) => Report(
        "CreateMatch_failed", () => AskProcedure("CreateMatch", DescribeMatch(matchID, matchType)),
        details: $" | matchID: {matchID}, matchType: {matchType}");

    /// <summary>Joins a match without an open connection.</summary>
    /// <returns>The match's first state.</returns>
    public Task<string> JoinMatch(string matchId) => AskForText("JoinMatch", new { match_id = matchId });

    /// <summary>Makes a move in a match without an open connection.</summary>
    public async Task<MatchState> SendMatchState(string matchId, long operation, IReadOnlyDictionary<string, object?> data)
    {
        MatchReply reply = (await Ask<MatchReply>("SendMatchState", new { match_id = matchId, op_code = operation, data = Json.Write(data) }))!;
        return new MatchState(reply.op_code, reply.data);
    }

    /// <summary>Makes the last move in a match that can't be reached any more, at the next start at the latest.</summary>
    public Task EndMatch(string matchId, long operation) =>
        CallForText("SendMatchState", new { match_id = matchId, op_code = operation, data = "{}" }, kind: CallKind.Count);

    /// <summary>Replaces a match that the server has ended, for raids and all other mini-games.</summary>
    public Task<string> RecreateMatch(string prevMatchID, string matchType) =>
        Recreate("RecreateMatch", prevMatchID, matchType);

    public Task<string> RecreateMinigame(string prevMatchID, string matchType) =>
        Recreate("RecreateMinigame", prevMatchID, matchType);

    private Task<string> Recreate(string procedure, string prevMatchID, string matchType) => Report(
        $"{procedure}_failed", () => AskProcedure(procedure, DescribeMatch(prevMatchID, matchType)),
        details: $" | prevMatchID: {prevMatchID}, matchType: {matchType}");

    private static object DescribeMatch(string id, string type) => new { match_id = id, match_type = type };

    private Dictionary<string, object?> DescribeSearch(bool isLiteMode) => new()
    {
        ["version"] = AppVersion,
        ["platform"] = DeviceInfoProvider.GetSystemName(),
        ["lite_mode"] = isLiteMode
    };

    private sealed record MatchReply(long op_code, string data);
}
