namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Fetches the player's leaderboard; null while the player isn't on one.</summary>
    public Task<TournamentLeaderboard?> GetTournamentLeaderboard(string variant) => Report(
        "Fetching tournament leaderboard failed",
        async () => Json.Read<TournamentLeaderboard>(await AskProcedure("GetTournamentLeaderboard", new { liveopsId = variant })),
        details: $" | variant: {variant}");

    /// <summary>Fetches the result of the last tournament; null when it isn't known yet, or was collected.</summary>
    public Task<TournamentStructure?> GetCompletedTournament(string variant) => Report(
        "Fetching Tournament failed",
        async () => Json.Read<TournamentStructure>(await AskProcedure("GetCompletedTournament", new { liveopsId = variant })),
        details: $" | variant: {variant}");

    /// <summary>Asks the server to pay the prize for the player's rank. It pays once.</summary>
    public Task GrantCompletedTournament(string variant) => Report(
        "Grant_tournament_rewards_failed", () => CallProcedure("GrantCompletedTournament", new { liveopsId = variant }),
        details: $" | variant: {variant}");
}
