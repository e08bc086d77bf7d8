using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Matches: finding somebody to raid, and making what the open line then plays.</summary>
public sealed partial class Client
{
    internal TimeProvider Clock => game.Clock.Provider;

    /// <param name="matchLable">"Attack" or "Steal".</param>
    /// <returns>What the match starts from, as the server has written it.</returns>
    public Task<string> FindMatch(string matchLable, bool isLiteMode) =>
        Report("FindMatch_failed", () => CallProcedure($"Find{matchLable}Match", DescribeSearch(isLiteMode)), details: $" | matchLable: {matchLable}");

    public Task<string> FindSpecificMatch(string matchLable, string opponentId, bool isLiteMode) =>
        CallForText($"FindSpecific{matchLable}Match", new Dictionary<string, object?>([new("opponentId", opponentId), .. DescribeSearch(isLiteMode)]));

    /// <summary>Makes a match of what was found, perhaps hours ago. Answers its id.</summary>
    public Task<string> CreateMatch(string matchID, string matchType) => Report("CreateMatch_failed", async () =>
    {
        // Not kept for the next start like other calls: nobody would play it then.
        IdempotencyHandler.BeginCall(IdempotencyHandler.NewId());
        string request = Json.Write(DescribeMatch(matchID, matchType));
        IApiRpc reply = await netManager.Run(() => HandleNakamCalls(() => client.RpcAsync(session, "CreateMatch", request)));
        return reply.Payload;
    }, details: $" | matchID: {matchID}, matchType: {matchType}");

    /// <summary>A match in place of one that the server has ended, for raids and for all other mini-games.</summary>
    public Task<string> RecreateMatch(string prevMatchID, string matchType) =>
        Recreate("RecreateMatch", prevMatchID, matchType);

    public Task<string> RecreateMinigame(string prevMatchID, string matchType) =>
        Recreate("RecreateMinigame", prevMatchID, matchType);

    private Task<string> Recreate(string procedure, string prevMatchID, string matchType) => Report(
        $"{procedure}_failed", () => CallProcedure(procedure, DescribeMatch(prevMatchID, matchType)),
        details: $" | prevMatchID: {prevMatchID}, matchType: {matchType}");

    private static object DescribeMatch(string id, string type) => new { match_id = id, match_type = type };

    private Dictionary<string, object?> DescribeSearch(bool isLiteMode) => new()
    {
        ["version"] = AppVersion,
        ["platform"] = DeviceInfoProvider.GetSystemName(),
        ["lite_mode"] = isLiteMode
    };
}
