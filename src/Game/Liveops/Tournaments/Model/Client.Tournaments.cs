namespace Kestrane.Tolvik;

/// <summary>Tournaments and races.</summary>
public sealed partial class Client
{
    /// <summary>The board on which the player stands; nothing while she isn't on one.</summary>
    public Task<TournamentLeaderboard?> GetTournamentLeaderboard(string variant) => Report(
        "Fetching tournament leaderboard failed",
        async () => Json.Read<TournamentLeaderboard>(await CallProcedure("GetTournamentLeaderboard", new { liveopsId = variant })),
        details: $" | variant: {variant}");

    /// <summary>How the last one has ended; nothing when that isn't known yet, or was collected.</summary>
    public Task<TournamentStructure?> GetCompletedTournament(string variant) => Report(
        "Fetching Tournament failed",
        async () => Json.Read<TournamentStructure>(await CallProcedure("GetCompletedTournament", new { liveopsId = variant })),
        details: $" | variant: {variant}");

    /// <summary>The server pays the prize of the player's place, once.</summary>
    public Task GrantCompletedTournament(string variant) => Report(
        "Grant_tournament_rewards_failed", () => CallProcedure("GrantCompletedTournament", new { liveopsId = variant }),
        details: $" | variant: {variant}");
}
