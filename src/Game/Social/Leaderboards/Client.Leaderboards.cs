namespace Kestrane.Tolvik;

/// <summary>Who has how much.</summary>
public sealed partial class Client
{
    /// <summary>By the boards' names: "records", best first, and the player's own one as "user".</summary>
    public async Task<Dictionary<string, object?>> GetLeaderboards(IReadOnlyList<string> typeOfLeaderboards, string id) =>
        await Call<Dictionary<string, object?>>("GetLeaderboards", new { leaderboards = typeOfLeaderboards, id }) ?? [];
}
