namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Returns an entry for each board, with the best players first in "records", and the player's own record as "user".</summary>
    public async Task<Dictionary<string, object?>> GetLeaderboards(IReadOnlyList<string> typeOfLeaderboards, string id) =>
        await Ask<Dictionary<string, object?>>("GetLeaderboards", new { leaderboards = typeOfLeaderboards, id }) ?? [];
}
